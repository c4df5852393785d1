"""Those that the scores use, by their numbers in General MIDI."""

INSTRUMENTS = {
    "piano": 0, "saloon piano": 3, "electric piano": 4, "clavinet": 7,
    "vibraphone": 11, "marimba": 12, "xylophone": 13, "dulcimer": 15,
    "organ": 17, "rock organ": 18, "accordion": 21, "harmonica": 22,
    "guitar": 24, "steel guitar": 25, "jazz guitar": 26, "muted guitar": 28, "overdriven guitar": 29,
    "distorted guitar": 30, "double bass": 32, "electric bass": 33, "picked bass": 34, "fretless bass": 35,
    "slapped bass": 36,
    "violin": 40, "cello": 42, "low strings": 43, "tremolo": 44, "plucked strings": 45, "harp": 46, "strings": 48,
    "slow strings": 49, "soft strings": 50, "choir": 52,
    "trumpet": 56, "trombone": 57, "tuba": 58, "muted trumpet": 59, "horn": 60, "brass": 61,
    "alto saxophone": 65, "tenor saxophone": 66, "oboe": 68, "clarinet": 71,
    "piccolo": 72, "flute": 73, "pan flute": 75, "bamboo flute": 77, "ocarina": 79,
    "saw": 81, "warm pad": 89, "banjo": 105, "koto": 107, "fiddle": 110,
}
BOWED = {"violin", "cello", "fiddle"}  # they take 0.2 s to speak up
DRUMS = {
    "kick": 36, "stick": 37, "snare": 38, "clap": 39, "floor tom": 41, "low tom": 43, "middle tom": 45,
    "closed hat": 42, "pedal hat": 44, "open hat": 46, "crash": 49, "ride": 51, "cymbal": 57,
    "tambourine": 54, "high conga": 63, "low conga": 64, "cabasa": 69, "maracas": 70,
    "high block": 76, "low block": 77, "triangle": 81,
}
KITS = {"standard": 0, "room": 8, "power": 16, "brushes": 40, "orchestra": 48}
KETTLEDRUMS = range(41, 54)  # in the orchestra's kit, instead of toms and hats: they have a pitch
