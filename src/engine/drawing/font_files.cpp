/*
 * Finds font files, first on the program's own search paths and then through fontconfig. Every
 * fontconfig query goes through match(), whose answer may be quite another font than the wanted
 * one, so findFont() and findFontWith() test it before fileOf() turns it into a path and an index.
 * An empty path in the result means that nothing fitting was found.
 */
#include "engine/drawing/font_files.h"

#include <fontconfig/fontconfig.h>
#include <strings.h>
#ifdef __SANITIZE_ADDRESS__
#include <sanitizer/lsan_interface.h>
#endif

#include <memory>

#include "engine/files.h"

namespace engine {
namespace {

struct Release {
  void operator()(FcPattern* pattern) const { FcPatternDestroy(pattern); }
};
using Pattern = std::unique_ptr<FcPattern, Release>;

const char* characters(const FcChar8* text) {
  return reinterpret_cast<const char*>(text);
}

// The library loses a little memory while it reads its settings, which is not ours to report.
bool readSettings() {
#ifdef __SANITIZE_ADDRESS__
  const __lsan::ScopedDisabler quiet;
#endif
  return FcInit();
}

Pattern match(const std::string& description, const FcCharSet* characters = nullptr) {
  // The settings are read once, at the first query. If that fails, every later query gives null at
  // once.
  static const bool isReady = readSettings();
  if (!isReady) return nullptr;
  const Pattern wanted(FcNameParse(reinterpret_cast<const FcChar8*>(description.c_str())));
  if (wanted && characters) FcPatternAddCharSet(wanted.get(), FC_CHARSET, characters);
  if (!wanted) return nullptr;
  // Both substitutions have to come before the match: the first applies the configured rules, the
  // second fills in what the pattern leaves open.
  FcConfigSubstitute(nullptr, wanted.get(), FcMatchPattern);
  FcDefaultSubstitute(wanted.get());
  FcResult result = FcResultNoMatch;
  return Pattern(FcFontMatch(nullptr, wanted.get(), &result));
}

FontFile fileOf(const Pattern& font) {
  FcChar8* path = nullptr;
  FontFile file;
  if (!font || FcPatternGetString(font.get(), FC_FILE, 0, &path) != FcResultMatch) return file;
  // The text belongs to the pattern, so it is copied while the pattern still lives.
  file.path = characters(path);
  FcPatternGetInteger(font.get(), FC_INDEX, 0, &file.index);
  return file;
}

// A match may be any other font that resembles the wanted one.
bool isOfFamily(const Pattern& font, const std::string& family) {
  FcChar8* name = nullptr;
  // A font can carry several family names, for instance in several languages. Any of them counts,
  // in upper or lower case.
  for (int i = 0; font && FcPatternGetString(font.get(), FC_FAMILY, i, &name) == FcResultMatch; ++i)
    if (strcasecmp(characters(name), family.c_str()) == 0) return true;
  return false;
}

}  // namespace

FontFile findFont(const std::string& name) {
  const std::string file = files::find(name);
  // A file on the search paths wins over a family of the same name.
  if (!file.empty()) return {file, 0};
  const Pattern font = match(name);
  return isOfFamily(font, name) ? fileOf(font) : FontFile{};
}

FontFile findStandardFont() {
  return fileOf(match("sans-serif:lang=zh-cn"));
}

// The nearest match may lack it, too.
FontFile findFontWith(char32_t character) {
  const std::unique_ptr<FcCharSet, decltype(&FcCharSetDestroy)> wanted(FcCharSetCreate(), &FcCharSetDestroy);
  FcCharSetAddChar(wanted.get(), character);
  const Pattern font = match("sans-serif:outline=true:color=false", wanted.get());
  FcCharSet* known = nullptr;
  FcBool isDrawn = FcFalse, isColored = FcFalse;
  if (!font || FcPatternGetCharSet(font.get(), FC_CHARSET, 0, &known) != FcResultMatch) return {};
  FcPatternGetBool(font.get(), FC_OUTLINE, 0, &isDrawn);
  FcPatternGetBool(font.get(), FC_COLOR, 0, &isColored);
  // Both flags stay false where the font does not state them, so a font that does not say it has
  // outlines is refused. The character set belongs to the pattern and is not freed here.
  return FcCharSetHasChar(known, character) && isDrawn && !isColored ? fileOf(font) : FontFile{};
}

}  // namespace engine
