#include "engine/render/painter.h"

#include <epoxy/gl.h>

#include <array>
#include <cstddef>

#include "engine/data/log.h"
#include "engine/render/screen.h"
#include "engine/render/texture.h"

namespace quill {

namespace {

constexpr const char* vertexShader = R"(#version 300 es
layout(location = 0) in vec2 at;
layout(location = 1) in vec2 uv;
layout(location = 2) in vec4 color;
layout(location = 3) in uvec2 slotAndShader;
layout(location = 4) in float amount;
layout(location = 5) in vec4 materialColor;
uniform vec4 axes;
uniform vec2 origin;
out highp vec2 texelAt;
out vec4 tint;
flat out uvec2 kind;
flat out float strength;
flat out vec4 accent;

void main() {
  gl_Position = vec4(axes.xy * at.x + axes.zw * at.y + origin, 0.0, 1.0);
  texelAt = uv;
  tint = vec4(color.rgb * color.a, color.a);
  kind = slotAndShader;
  strength = amount;
  accent = materialColor;
}
)";

// Textures and materials are chosen per vertex, to get by with few draw calls. All vertices of a triangle
// have the same ones.
constexpr const char* fragmentShader = R"(#version 300 es
precision highp float;
precision mediump sampler2D;
uniform sampler2D pages[2];
uniform vec4 overlay;  // color blended over the picture
in highp vec2 texelAt;
in vec4 tint;
flat in uvec2 kind;
flat in float strength;
flat in vec4 accent;
out vec4 picture;

const float sharpness = -0.5;  // half a mipmap finer than the driver would choose

vec4 Texel() {
  if (kind.x == 0u) return texture(pages[0], texelAt, sharpness);
  return texture(pages[1], texelAt, sharpness);
}

vec2 Pixel() { return texelAt * vec2(kind.x == 0u ? textureSize(pages[0], 0) : textureSize(pages[1], 0)); }

float Chance(vec2 cell) { return fract(sin(dot(cell, vec2(12.9898, 78.233))) * 43758.5453); }

float Grain(vec2 at) {
  vec2 cell = floor(at), part = smoothstep(0.0, 1.0, at - cell);
  return mix(mix(Chance(cell), Chance(cell + vec2(1, 0)), part.x),
             mix(Chance(cell + vec2(0, 1)), Chance(cell + vec2(1, 1)), part.x), part.y);
}

vec4 Dissolved(vec4 texel) {
  const float ember = 0.12;
  vec2 at = Pixel() / 14.0;
  float grain = 0.65 * Grain(at) + 0.35 * Grain(at * 2.7);
  float left = strength * (1.0 + ember) - grain;
  if (left <= 0.0) discard;
  return left < ember ? vec4(mix(accent.rgb * texel.a, texel.rgb, left / ember * 0.5), texel.a) : texel;
}

void main() {
  vec4 texel = Texel();
  if (kind.y != 0u) {
    if (kind.y == 1u) texel = Dissolved(texel);
    if (kind.y == 2u) texel.rgb = mix(texel.rgb, accent.rgb * texel.a, strength);
    if (kind.y == 3u) texel.rgb = mix(texel.rgb, vec3(dot(texel.rgb, vec3(0.299, 0.587, 0.114))), strength);
    if (kind.y == 5u && texel.a * tint.a <= strength) discard;
    if (kind.y == 6u) texel.a *= 1.0 - strength;
  }
  picture = texel * tint;
  picture.rgb = picture.rgb * (1.0 - overlay.a) + overlay.rgb * picture.a;
}
)";

struct Program {
  GLuint name = 0;
  GLint axes = 0;
  GLint origin = 0;
  GLint overlay = 0;
};

struct State {
  int drawCalls = 0;  // so far in this frame
  int drawCallsOfLast = 0;
  Program program;
  GLuint corners = 0, triangles = 0, layout = 0;
  std::array<const Texture*, DrawList::maxTexturesPerBatch> bound{};
  Color overlay{0, 0, 0, 0};
};
State state;

GLuint Compile(GLenum kind, const char* text) {
  const GLuint shader = glCreateShader(kind);
  glShaderSource(shader, 1, &text, nullptr);
  glCompileShader(shader);
  GLint fine = 0;
  glGetShaderiv(shader, GL_COMPILE_STATUS, &fine);
  if (!fine) {
    std::array<char, 1000> message{};
    glGetShaderInfoLog(shader, message.size(), nullptr, message.data());
    Log::Error("A shader does not compile: {}", message.data());
  }
  return shader;
}

Program MakeProgram() {
  Program program{glCreateProgram()};
  for (const GLuint shader :
       {Compile(GL_VERTEX_SHADER, vertexShader), Compile(GL_FRAGMENT_SHADER, fragmentShader)}) {
    glAttachShader(program.name, shader);
    glDeleteShader(shader);
  }
  glLinkProgram(program.name);
  program.axes = glGetUniformLocation(program.name, "axes");
  program.origin = glGetUniformLocation(program.name, "origin");
  program.overlay = glGetUniformLocation(program.name, "overlay");
  glUseProgram(program.name);
  constexpr std::array units{0, 1};
  static_assert(units.size() == DrawList::maxTexturesPerBatch);
  glUniform1iv(glGetUniformLocation(program.name, "pages"), units.size(), units.data());
  return program;
}

}  // namespace

void Painter::Forget() {
  state = {};
  Texture::DiscardLostHandles();
}

void Painter::BindTarget(const Texture* target) {
  glBindFramebuffer(GL_FRAMEBUFFER, target ? target->Framebuffer() : 0);
  const Vec2 size = target ? Vec2(target->Width(), target->Height()) : Screen::Size();
  const Vec2 corner = target ? Vec2{} : Screen::Corner();
  glViewport(static_cast<int>(corner.x), static_cast<int>(corner.y), static_cast<int>(size.x),
             static_cast<int>(size.y));
}

int Painter::DrawCalls() { return state.drawCallsOfLast; }
void Painter::EndFrame() {
  state.drawCallsOfLast = std::exchange(state.drawCalls, 0);
  Texture::arePagesStillLoading = std::exchange(Texture::pixelsLeft, Texture::pixelsAtOnce) <= 0;
}

void Painter::Clear(const Color& premultiplied, const Texture* target) {
  BindTarget(target);
  glClearColor(premultiplied.r, premultiplied.g, premultiplied.b, premultiplied.a);
  glClear(GL_COLOR_BUFFER_BIT);
}

void Painter::EnsureInitialized() {
  if (state.layout) return;
  state.program = MakeProgram();
  glGenVertexArrays(1, &state.layout);
  glGenBuffers(1, &state.corners);
  glGenBuffers(1, &state.triangles);

  // The vertex layout, stored in the vertex array object.
  glBindVertexArray(state.layout);
  glBindBuffer(GL_ARRAY_BUFFER, state.corners);
  using Vertex = DrawList::Vertex;
  const auto field = [](GLuint index, int count, GLenum type, std::size_t offset) {
    glEnableVertexAttribArray(index);
    glVertexAttribPointer(index, count, type, type != GL_FLOAT, sizeof(Vertex),
                          reinterpret_cast<const void*>(offset));
  };
  field(0, 2, GL_FLOAT, offsetof(Vertex, x));
  field(1, 2, GL_FLOAT, offsetof(Vertex, u));
  field(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, color));
  glEnableVertexAttribArray(3);
  glVertexAttribIPointer(3, 2, GL_UNSIGNED_BYTE, sizeof(Vertex),
                         reinterpret_cast<const void*>(offsetof(Vertex, slot)));
  field(4, 1, GL_UNSIGNED_SHORT, offsetof(Vertex, amount));
  field(5, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, materialColor));
}

void Painter::Upload(const DrawList& list) {
  glBindVertexArray(state.layout);
  glBindBuffer(GL_ARRAY_BUFFER, state.corners);
  glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.vertices.size() * sizeof(DrawList::Vertex)),
               list.vertices.data(), GL_STREAM_DRAW);
  glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, state.triangles);
  glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(list.indices.size() * sizeof(std::uint32_t)),
               list.indices.data(), GL_STREAM_DRAW);
}

void Painter::SetView(const Affine& toView) {
  const Program& program = state.program;
  glUseProgram(program.name);
  glUniform4f(program.axes, static_cast<float>(toView.xAxis.x), static_cast<float>(toView.xAxis.y),
              static_cast<float>(toView.yAxis.x), static_cast<float>(toView.yAxis.y));
  glUniform2f(program.origin, static_cast<float>(toView.origin.x), static_cast<float>(toView.origin.y));
}

void Painter::Draw(const DrawList::Batch& batch, std::size_t endIndex) {
  for (int slot = 0; slot < DrawList::maxTexturesPerBatch; ++slot) {
    const Texture*& bound = state.bound[slot];
    if (slot >= batch.textureCount && bound) continue;
    const Texture* wanted = batch.textures[slot < batch.textureCount ? slot : 0];
    if (std::exchange(bound, wanted) == wanted) continue;
    glActiveTexture(GL_TEXTURE0 + slot);
    glBindTexture(GL_TEXTURE_2D, wanted->Handle());
  }
  if (std::exchange(state.overlay, batch.overlay) != batch.overlay)
    glUniform4fv(state.program.overlay, 1, &batch.overlay.r);
  ++state.drawCalls;
  glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(endIndex - batch.firstIndex), GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(batch.firstIndex * sizeof(std::uint32_t)));
}

void Painter::Paint(const DrawList& list, const Affine& toView, const Texture* target) {
  if (list.indices.empty()) return;
  EnsureInitialized();
  // Uploads new and changed textures first, since uploading binds them.
  for (const DrawList::Batch& batch : list.batches)
    for (int i = 0; i < batch.textureCount; ++i) batch.textures[i]->Handle();
  state.bound = {};  // bind all slots again, because one may still hold the texture to paint on
  BindTarget(target);
  Upload(list);
  glDisable(GL_CULL_FACE);
  glDisable(GL_DEPTH_TEST);
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);

  // Textures start with their top row, the screen with its bottom row.
  SetView(target ? Affine{{1, 0}, {0, -1}, {}} * toView : toView);
  for (std::size_t i = 0; i < list.batches.size(); ++i) {
    const bool isLast = i + 1 == list.batches.size();
    const std::size_t end = isLast ? list.indices.size() : list.batches[i + 1].firstIndex;
    if (end > list.batches[i].firstIndex) Draw(list.batches[i], end);
  }
  glActiveTexture(GL_TEXTURE0);
}

}  // namespace quill
