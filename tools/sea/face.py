"""The face of all words in pictures, which is that of the game's titles and buttons."""
import os
import sys

NAME = "Baloo 2"
AS_LARGE = 1.16  # its letters are lower than those of other faces
TOOLS = os.path.join(os.path.dirname(os.path.abspath(__file__)), "..")


def use():
    """Lets this program, and those that it starts, find the pack's face and no other."""
    file = os.path.join(TOOLS, "..", "pack", "Font", "Baloo2-ExtraBold.ttf")
    if not os.path.exists(file):
        sys.exit("No picture can be drawn without the letters of its words: " + os.path.normpath(file))
    os.environ["FONTCONFIG_FILE"] = os.path.join(TOOLS, "fonts.conf")
