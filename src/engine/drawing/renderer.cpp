/*
 * Draws the lists of one frame with OpenGL ES 2: the corners go into one buffer, then the batches
 * are drawn in their order as runs of quads. Programs and buffers are made anew whenever the
 * context has changed. The program in use, the chunk and the mask depth are remembered from batch
 * to batch and reset for each frame. Masks work through the stencil buffer: while some are open, a
 * pixel is drawn only where its count equals their number.
 */
#include "engine/drawing/renderer.h"

#include <GLES2/gl2.h>

#include <algorithm>
#include <vector>

#include "engine/drawing/textures.h"
#include "engine/services/report.h"

namespace engine {
namespace {

// 16384 quads have 65536 corners, numbered 0 to 65535.
constexpr size_t kQuadsOfChunk = 16384;  // their corners can be numbered with 16 bits
constexpr size_t kNoChunk = ~size_t{0};

constexpr const char* kPrecision = R"(
#ifdef GL_FRAGMENT_PRECISION_HIGH
precision highp float;
#else
precision mediump float;
#endif
varying vec2 spot;
varying vec4 color;
uniform sampler2D picture;
)";

// Places run from (0, 0) at the lower left to (1136, 640) at the upper right; (568, 320) lands in
// the middle, at (0, 0).
constexpr const char* kCorner = R"(
attribute vec2 cornerPlace;
attribute vec2 cornerSpot;
attribute vec4 cornerColor;
varying vec2 spot;
varying vec4 color;
void main() {
  gl_Position = vec4(cornerPlace * vec2(2.0 / 1136.0, 2.0 / 640.0) - 1.0, 0.0, 1.0);
  spot = cornerSpot;
  color = cornerColor;
})";

constexpr const char* kPlain = R"(
void main() {
  gl_FragColor = texture2D(picture, spot) * color;
})";

constexpr const char* kGrey = R"(
uniform vec3 weights;
void main() {
  vec4 own = texture2D(picture, spot) * color;
  gl_FragColor = vec4(vec3(dot(own.rgb, weights)), own.a);
})";

// A discarded pixel leaves the stencil as it is. Threshold -1 discards nothing, as alpha is never
// below 0.
constexpr const char* kMask = R"(
uniform float threshold;
void main() {
  if (texture2D(picture, spot).a <= threshold) discard;
  gl_FragColor = color;
})";

enum Attribute : GLuint { kPlace, kSpot, kColor };

GLuint compile(GLenum type, std::initializer_list<const char*> parts) {
  const GLuint shader = glCreateShader(type);
  glShaderSource(shader, static_cast<GLsizei>(parts.size()), parts.begin(), nullptr);
  glCompileShader(shader);
  GLint isGood = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &isGood);
  char log[512] = "";
  if (!isGood) glGetShaderInfoLog(shader, sizeof log, nullptr, log);
  if (!isGood) report(log);
  return shader;
}

// The corners of quads as triangles.
std::vector<uint16_t> triangleOrder() {
  std::vector<uint16_t> order;
  order.reserve(kQuadsOfChunk * 6);
  // Quad 1 gives 4, 5, 6, 6, 5, 7: two triangles that share the edge from 5 to 6.
  for (size_t quad = 0; quad < kQuadsOfChunk; ++quad)
    for (const size_t corner : {0, 1, 2, 2, 1, 3}) order.push_back(static_cast<uint16_t>(quad * 4 + corner));
  return order;
}

void bind(const Texture* texture) {
  (texture ? *texture : Textures::white()).bind();
}

const void* offset(size_t bytes) {
  return reinterpret_cast<const void*>(bytes);
}

void pointToChunk(size_t chunk) {
  // Indices of 16 bits can't reach past one chunk, so the pointers move instead: chunk 1 starts at
  // corner 65536. They refer to the buffer that is bound to GL_ARRAY_BUFFER at this moment.
  const size_t start = chunk * kQuadsOfChunk * 4 * sizeof(Corner);
  glVertexAttribPointer(kPlace, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), offset(start));
  glVertexAttribPointer(kSpot, 2, GL_FLOAT, GL_FALSE, sizeof(Corner), offset(start + offsetof(Corner, u)));
  glVertexAttribPointer(kColor, 4, GL_UNSIGNED_BYTE, GL_TRUE, sizeof(Corner),
                        offset(start + offsetof(Corner, color)));
}

}  // namespace

Renderer::Program Renderer::link(const char* fragment) {
  const GLuint shaders[] = {compile(GL_VERTEX_SHADER, {kCorner}),
                            compile(GL_FRAGMENT_SHADER, {kPrecision, fragment})};
  const GLuint id = glCreateProgram();
  for (const GLuint shader : shaders) glAttachShader(id, shader);
  // Fixed places, which take effect only at the linking that follows, let all three programs share
  // the same corner pointers.
  glBindAttribLocation(id, kPlace, "cornerPlace");
  glBindAttribLocation(id, kSpot, "cornerSpot");
  glBindAttribLocation(id, kColor, "cornerColor");
  glLinkProgram(id);
  for (const GLuint shader : shaders) glDeleteShader(shader);
  return {id, glGetUniformLocation(id, "weights"), glGetUniformLocation(id, "threshold")};
}

void Renderer::prepare() {
  if (context_ == gl::context()) return;
  context_ = gl::context();
  plain_ = link(kPlain);
  grey_ = link(kGrey);
  mask_ = link(kMask);
  const std::vector<uint16_t> order = triangleOrder();
  GLuint buffers[2];
  glGenBuffers(2, buffers);
  corners_ = buffers[0];
  order_ = buffers[1];
  // Stays bound: draw() binds only the corner buffer and relies on this one.
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, order_);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof order[0]), order.data(),
               GL_STATIC_DRAW);
  for (const GLuint attribute : {kPlace, kSpot, kColor}) glEnableVertexAttribArray(attribute);
  glEnable(GL_BLEND);
  // For colours already multiplied by their alpha; GL_SRC_ALPHA would multiply them twice.
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
}

void Renderer::draw(const Canvas::Lists& lists) {
  if (!gl::context()) return;
  prepare();
  const bool hasMasks = std::any_of(lists.batches.begin(), lists.batches.end(),
                                    [](const Batch& batch) { return batch.kind == Batch::Kind::mask; });
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT | (hasMasks ? GL_STENCIL_BUFFER_BIT : 0));
  glBindBuffer(GL_ARRAY_BUFFER, corners_);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(lists.corners.size() * sizeof(Corner)),
               lists.corners.data(), GL_STREAM_DRAW);
  used_ = 0;
  chunk_ = kNoChunk;
  masks_ = 0;
  for (const Batch& batch : lists.batches) drawBatch(batch);
  // Masks left open by the lists would else keep the test on in the next frame.
  if (hasMasks) glDisable(GL_STENCIL_TEST);
}

void Renderer::use(const Program& program) {
  if (used_ == program.id) return;
  used_ = program.id;
  glUseProgram(program.id);
}

void Renderer::drawBatch(const Batch& batch) {
  if (batch.kind == Batch::Kind::unmask) return endMask();
  if (batch.kind == Batch::Kind::mask) return beginMask(batch);
  const bool isGrey = batch.kind == Batch::Kind::grey;
  use(isGrey ? grey_ : plain_);
  if (isGrey) glUniform3f(grey_.weights, batch.weights.r, batch.weights.g, batch.weights.b);
  bind(batch.texture.get());
  drawQuads(batch.first, batch.count);
}

void Renderer::drawQuads(size_t first, size_t count) {
  while (count > 0) {
    const size_t chunk = first / kQuadsOfChunk, start = first % kQuadsOfChunk;
    // Cuts the run at the end of the chunk: 10 quads from 16380 on become 4 of chunk 0 and 6 of
    // chunk 1.
    const size_t part = std::min(count, kQuadsOfChunk - start);
    if (chunk != chunk_) pointToChunk(chunk_ = chunk);
    glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(part * 6), GL_UNSIGNED_SHORT,
                   offset(start * 6 * sizeof(uint16_t)));
    first += part;
    count -= part;
  }
}

// Each pixel counts the masks that let it through; what is drawn needs all of them. The first quad of the
// lists covers everything.
void Renderer::beginMask(const Batch& batch) {
  glEnable(GL_STENCIL_TEST);
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  use(mask_);
  glUniform1f(mask_.threshold, -1);
  bind(nullptr);
  // Inverted, all pixels open so far first go up by one, then the shape takes that back where it
  // covers them. With one mask open, 1 becomes 2, and 1 again under the shape, so only the outside
  // passes.
  if (batch.isInverted) {
    glStencilFunc(GL_EQUAL, masks_, 0xFF);
    glStencilOp(GL_KEEP, GL_KEEP, GL_INCR);
    drawQuads(0, 1);
  }
  glUniform1f(mask_.threshold, batch.texture ? batch.threshold : -1);
  bind(batch.texture.get());
  // A pixel that has been counted no longer equals the reference, so overlapping quads count it
  // once.
  glStencilFunc(GL_EQUAL, batch.isInverted ? masks_ + 1 : masks_, 0xFF);
  glStencilOp(GL_KEEP, GL_KEEP, batch.isInverted ? GL_DECR : GL_INCR);
  drawQuads(batch.first, batch.count);
  ++masks_;
  testMask();
}

void Renderer::endMask() {
  --masks_;
  glColorMask(GL_FALSE, GL_FALSE, GL_FALSE, GL_FALSE);
  use(mask_);
  glUniform1f(mask_.threshold, -1);
  bind(nullptr);
  // GL_LESS passes where masks_ is below the count: on closing the second mask, 2 becomes 1 while
  // 0 and 1 stay.
  glStencilFunc(GL_LESS, masks_, 0xFF);
  glStencilOp(GL_KEEP, GL_KEEP, GL_REPLACE);
  drawQuads(0, 1);
  testMask();
}

// Opens the colours for writing again, which glClear in the next frame needs as well, and keeps
// the counts from changing while pictures are drawn.
void Renderer::testMask() {
  glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
  glStencilFunc(GL_EQUAL, masks_, 0xFF);
  glStencilOp(GL_KEEP, GL_KEEP, GL_KEEP);
  if (masks_ == 0) glDisable(GL_STENCIL_TEST);
}

}  // namespace engine
