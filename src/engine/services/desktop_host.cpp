/*
 * Seals bytes with a secret key and opens them again, and looks after the screen saver, text input
 * and web pages on a desktop system. `seal` and `open` both fetch the key from one file, which is
 * created when first needed. No member holds the key, so once the file is replaced, what was
 * sealed before can't be opened.
 */
#include "engine/services/desktop_host.h"

#include <SDL.h>
#include <sodium.h>

#include <mutex>

#include "engine/display.h"
#include "engine/files.h"
#include "engine/services/browser_page.h"
#include "engine/services/report.h"

namespace engine {
namespace {

constexpr char kKeyFile[] = "host.key";

unsigned char* raw(std::string& bytes) {
  return reinterpret_cast<unsigned char*>(bytes.data());
}

const unsigned char* raw(const std::string& bytes) {
  return reinterpret_cast<const unsigned char*>(bytes.data());
}

// Empty when it cannot be kept: what it sealed would be lost.
std::string makeKey(const std::string& path) {
  std::string key(crypto_secretbox_KEYBYTES, '\0');
  crypto_secretbox_keygen(raw(key));
  return files::writePrivate(path, key) ? key : std::string();
}

// Any thread may ask first.
std::string key() {
  // Held from the look at the size to the write: two threads that both found no file would each
  // make a key, and what was sealed with the overwritten one would be lost.
  static std::mutex mutex;
  const std::lock_guard lock(mutex);
  const std::string path = files::writablePath() + kKeyFile;
  const int64_t size = files::size(path);
  if (size == crypto_secretbox_KEYBYTES) return files::read(path);
  if (size >= 0) {
    report("damaged key set aside: " + path);
    files::rename(path, path + ".damaged");
  }
  return makeKey(path);
}

}  // namespace

std::string DesktopHost::seal(const std::string& bytes) {
  const std::string secret = sodium_init() < 0 ? std::string() : key();
  if (secret.size() != crypto_secretbox_KEYBYTES) return {};
  // The nonce comes first, then the MAC and the ciphertext, 24 + 16 bytes more than was given: 5
  // bytes become 45. The nonce is drawn afresh each time, as using one twice under the same key
  // would betray the texts.
  std::string sealed(crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES + bytes.size(), '\0');
  randombytes_buf(sealed.data(), crypto_secretbox_NONCEBYTES);
  crypto_secretbox_easy(raw(sealed) + crypto_secretbox_NONCEBYTES, raw(bytes), bytes.size(), raw(sealed),
                        raw(secret));
  return sealed;
}

std::optional<std::string> DesktopHost::open(const std::string& sealed) {
  constexpr size_t kAround = crypto_secretbox_NONCEBYTES + crypto_secretbox_MACBYTES;
  if (sealed.size() < kAround || sodium_init() < 0) return std::nullopt;
  const std::string secret = key();
  if (secret.size() != crypto_secretbox_KEYBYTES) return std::nullopt;
  // 45 sealed bytes give 5 again. Exactly 40 are a sealed empty string, which comes back as an
  // empty value and not as nullopt.
  std::string bytes(sealed.size() - kAround, '\0');
  const bool ours =
      crypto_secretbox_open_easy(raw(bytes), raw(sealed) + crypto_secretbox_NONCEBYTES,
                                 sealed.size() - crypto_secretbox_NONCEBYTES, raw(sealed), raw(secret)) == 0;
  return ours ? std::optional(std::move(bytes)) : std::nullopt;
}

void DesktopHost::keepScreenOn(bool on) {
  screenStaysOn = on;
  on ? SDL_DisableScreenSaver() : SDL_EnableScreenSaver();
}

// The system's own points can be larger than pixels.
void DesktopHost::showKeyboard(bool shown, const Rect& field) {
  keyboardShown = shown;
  int width = 0, height = 0;
  if (SDL_Window* const window = SDL_GL_GetCurrentWindow()) SDL_GetWindowSize(window, &width, &height);
  // A window of 1280 points and 2560 pixels gives 2, so a field at pixel 300 is reported at point
  // 150.
  const float pixels = width > 0 ? window::size().width / static_cast<float>(width) : 1;
  const SDL_Rect area{static_cast<int>(field.x / pixels), static_cast<int>(field.y / pixels),
                      static_cast<int>(field.width / pixels), static_cast<int>(field.height / pixels)};
  if (shown) SDL_SetTextInputRect(&area);
  shown ? SDL_StartTextInput() : SDL_StopTextInput();
}

std::shared_ptr<WebPage> DesktopHost::makeWebPage() {
  return std::make_shared<BrowserPage>(browser_);
}

}  // namespace engine
