// An SDL renderer without any engine: what the same quads cost at the least.
#pragma once

#include <SDL2/SDL.h>

#include <cstdint>
#include <cstdlib>
#include <span>
#include <vector>

// Owns one window, its renderer and the textures, and draws a list of quads with one copy call for
// each. Textures come first: a quad names its texture by the number of addTexture calls before it,
// and drawFrame does not check that number.
class BareRenderer {
 public:
  struct Quad {
    int texture;  // in the order of adding
    SDL_Rect source;
    SDL_FRect target;
    // Clockwise about the middle of the target, as drawFrame gives no other centre.
    double degrees = 0;
  };

  BareRenderer() {
    // Both hints come before what reads them: the driver is chosen when video starts, the filter
    // when a texture is made. If video already runs, its driver stays.
    SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
    SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
    SDL_InitSubSystem(SDL_INIT_VIDEO);
    window_ = SDL_CreateWindow("bare", 0, 0, 1136, 640, SDL_WINDOW_OPENGL);
    renderer_ = SDL_CreateRenderer(window_, -1, SDL_RENDERER_ACCELERATED);
    if (!renderer_) std::abort();
  }
  ~BareRenderer() {
    SDL_DestroyRenderer(renderer_);
    SDL_DestroyWindow(window_);
    SDL_QuitSubSystem(SDL_INIT_VIDEO);
  }
  BareRenderer(const BareRenderer&) = delete;
  BareRenderer& operator=(const BareRenderer&) = delete;

  // Diamonds of 64 pixels.
  void addTexture(int width, int height) {
    constexpr int kCell = 64;
    std::vector<std::uint32_t> pixels;
    for (int i = 0; i < width * height; ++i) {
      // Steps across plus steps down from the middle of a cell. Column 70 of row 32 gives 26 + 0
      // and is inside; in row 0 it gives 26 + 32 = 58 and is outside.
      const int fromMiddle =
          std::abs(i % width % kCell - kCell / 2) + std::abs(i / width % kCell - kCell / 2);
      // Clear pixels keep the colour, so linear filtering does not darken the edges.
      pixels.push_back((fromMiddle < kCell / 2 ? 0xFF000000 : 0) | 0xC08040);
    }
    SDL_Texture* texture =
        SDL_CreateTexture(renderer_, SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, width, height);
    SDL_UpdateTexture(texture, nullptr, pixels.data(), width * 4);
    SDL_SetTextureBlendMode(texture, SDL_BLENDMODE_BLEND);
    textures_.push_back(texture);
  }

  std::size_t textures() const { return textures_.size(); }

  void drawFrame(std::span<const Quad> quads) {
    SDL_SetRenderDrawColor(renderer_, 0, 0, 0, 255);
    SDL_RenderClear(renderer_);
    for (const Quad& quad : quads)
      SDL_RenderCopyExF(renderer_, textures_[static_cast<std::size_t>(quad.texture)], &quad.source,
                        &quad.target, quad.degrees, nullptr, SDL_FLIP_NONE);
    SDL_RenderPresent(renderer_);
    const SDL_Rect corner{0, 0, 1, 1};
    std::uint32_t pixel = 0;  // waits until all is drawn
    SDL_RenderReadPixels(renderer_, &corner, SDL_PIXELFORMAT_RGBA32, &pixel, 4);
  }

 private:
  SDL_Window* window_;
  SDL_Renderer* renderer_;
  std::vector<SDL_Texture*> textures_;  // go with the renderer
};
