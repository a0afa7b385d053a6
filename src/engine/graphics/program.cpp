/*
 * Builds a program from a shader's table entry and sets it up for drawing. FindProgram keeps one
 * per shader and clip variant and has Make compile it again when the context number changes.
 * UseProgram then chooses it and sends the uniforms, skipping pass values, texture size and
 * features that the program already holds. Properties are sent on each use. The caches rely on
 * programs and these uniforms being changed only through this code.
 */
#include "engine/graphics/program.h"

#include <GLES3/gl3.h>

#include <optional>
#include <string>
#include <unordered_map>

#include "base/log.h"
#include "engine/graphics/context.h"
#include "engine/graphics/shader.h"
#include "engine/graphics/streamed_texture.h"

namespace engine {
namespace {

// Positions arrive in target pixels and are mapped to -1 to 1: with a width of 1280, x = 640
// becomes 0. Colours arrive straight and leave multiplied by alpha. The clip number travels as a
// float, so it is rounded before it becomes an integer.
constexpr char vertexCode[] = R"(#version 300 es
precision highp float;
layout(location = 0) in vec2 a_position;
layout(location = 1) in vec2 a_uv;
layout(location = 2) in vec4 a_color;
layout(location = 3) in vec2 a_uv2;
layout(location = 4) in vec2 a_place;
layout(location = 5) in vec2 a_extra;
uniform vec2 u_size;
out vec2 v_uv;
out vec2 v_uv2;
out vec4 v_color;
out vec2 v_place;
out vec2 v_pixel;
out float v_weight;
flat out int v_clip;
void main() {
  gl_Position = vec4(a_position * 2.0 / u_size - 1.0, 0.0, 1.0);
  v_uv = a_uv;
  v_uv2 = a_uv2;
  v_color = vec4(a_color.rgb * a_color.a, a_color.a);
  v_place = a_place;
  v_pixel = a_position;
  v_weight = a_extra.x;
  v_clip = int(a_extra.y + 0.5);
}
)";

// Names that a shader's Paint can use besides its own properties. _MainTex is declared here, so
// FragmentCode leaves it out of the property list.
constexpr char fragmentHead[] = R"(
precision highp float;
in vec2 v_uv;
in vec2 v_uv2;
in vec4 v_color;
in vec2 v_place;
in vec2 v_pixel;
in float v_weight;
flat in int v_clip;
out vec4 o_color;
uniform vec2 u_size;
uniform vec2 u_textureSize;
uniform float u_time;
uniform int u_features;
uniform sampler2D _MainTex;
)";

// Visible multiplies the coverage of a chain of clips: if 3 points to 1 and 1 to 0, both 3 and 1
// count. Entry 0 means no clip, and a chain has to end there. A hard edge fades over one pixel,
// with 0.5 right on the edge; a soft one replaces it where it is wider than a pixel. Derivatives
// are taken before the loop, as they are undefined where neighbouring fragments may branch
// differently. Six rows of 16 bytes make 96 per clip, 15360 for the block.
constexpr char clipCode[] = R"(
struct Clip {
  vec4 axes;    // from pixels into the area, where it spans 0 to 1 both ways
  vec4 rest;    // the move, the next area outwards (0: none), the unit of the shape (-1: a plain rectangle)
  vec4 soft;    // left, bottom, right, top, in fractions of the area
  vec4 uv;      // of the shape's picture
  vec4 border;  // of a sliced shape, in fractions of the area
  vec4 slice;   // the same borders, in fractions of the picture
};
layout(std140) uniform Clips { vec4 clipRows[160 * 6]; };  // not Clip[160]: drivers keep a list of all members
uniform sampler2D u_shape0;
uniform sampler2D u_shape1;

Clip ClipAt(int i) {
  i *= 6;
  return Clip(clipRows[i], clipRows[i + 1], clipRows[i + 2], clipRows[i + 3], clipRows[i + 4], clipRows[i + 5]);
}

// Borders keep their size, the middle stretches.
vec2 Sliced(vec2 p, vec4 border, vec4 slice) {
  vec2 low = p / max(border.xy, 1e-6) * slice.xy;
  vec2 high = 1.0 - (1.0 - p) / max(border.zw, 1e-6) * slice.zw;
  vec2 middle = slice.xy + (p - border.xy) / max(1.0 - border.xy - border.zw, 1e-6) * (1.0 - slice.xy - slice.zw);
  return mix(mix(middle, low, vec2(lessThan(p, border.xy))), high, vec2(greaterThan(p, 1.0 - border.zw)));
}

float Visible() {
  vec2 right = dFdx(v_place), up = dFdy(v_place);
  float visible = 1.0;
  for (int i = v_clip; i > 0;) {
    Clip clip = ClipAt(i);
    i = int(clip.rest.z);
    mat2 axes = mat2(clip.axes.xy, clip.axes.zw);
    vec2 p = axes * v_place + clip.rest.xy, x = axes * right, y = axes * up;
    vec2 pixel = max(sqrt(x * x + y * y), 1e-6);
    vec4 depth = vec4(p, 1.0 - p);  // how far inside each edge
    vec4 hard = clamp(depth / pixel.xyxy + 0.5, 0.0, 1.0);
    vec4 soft = clamp(depth / max(clip.soft, 1e-6), 0.0, 1.0);
    vec4 edges = mix(hard, soft, vec4(greaterThan(clip.soft, pixel.xyxy)));
    visible *= edges.x * edges.y * edges.z * edges.w;
    if (clip.rest.w >= 0.0) {
      vec2 uv = clip.uv.xy + clip.uv.zw * Sliced(clamp(p, 0.0, 1.0), clip.border, clip.slice);
      visible *= clip.rest.w < 0.5 ? textureLod(u_shape0, uv, 0.0).a : textureLod(u_shape1, uv, 0.0).a;
    }
  }
  return visible;
}
)";

struct Place {  // of a property in a program
  // Points into the shader's own list, which therefore must stay where it is while the program is
  // kept.
  const ShaderProperty* property;
  GLint location;
  int unit;
};

struct Program {
  // The context it was made in. The id and the locations mean nothing in another.
  unsigned context = 0;
  GLuint id = 0;  // 0: broken
  Compiled compiled = Compiled::Now;
  GLint size = -1, textureSize = -1, time = -1, features = -1;
  std::vector<Place> places;
  std::optional<PassValues> pass;    // as it was told last
  std::optional<Vec2> sizeOfTexture;
  // Needs no optional: a uniform starts at 0 after linking, which is what this says.
  unsigned featuresOn = 0;
};

// One program for all its features: each further one would take a megabyte and some milliseconds.
std::string FragmentCode(const Shader& shader, bool clips) {
  // The version has to be the first line, so the feature names come after it. Each becomes a test
  // of one bit, the third one of 4, and the bits must match those of Material::Features.
  std::string code = "#version 300 es\n";
  for (std::size_t i = 0; i < shader.features.size(); ++i)
    code += "#define " + shader.features[i].String() + " ((u_features & " + std::to_string(1u << i) + ") != 0)\n";
  code += fragmentHead;
  for (const ShaderProperty& property : shader.properties) {
    // In the order of ShaderProperty::Kind, which is the index.
    static constexpr const char* types[] = {"float", "vec4", "sampler2D"};
    if (property.name != "_MainTex")
      code += std::string("uniform ") + types[property.kind] + " " + property.name.String() + ";\n";
  }
  if (clips) code += clipCode;
  code += shader.code;
  code += clips ? "void main() { o_color = Paint() * Visible(); }\n" : "void main() { o_color = Paint(); }\n";
  return code;
}

GLuint Compile(GLenum stage, const char* code, std::string_view name) {
  GLuint id = glCreateShader(stage);
  glShaderSource(id, 1, &code, nullptr);
  glCompileShader(id);
  GLint good = 0;
  glGetShaderiv(id, GL_COMPILE_STATUS, &good);
  if (!good) {
    char why[1024] = "";
    glGetShaderInfoLog(id, sizeof why, nullptr, why);
    base::LogError("shader " + std::string(name) + ": " + why);
  }
  // Returned even when broken: linking then fails, and that is where Make notices.
  return id;
}

// Drivers take their time even for what is chosen already.
void Choose(GLuint program) {
  static unsigned context = 0;
  static GLuint chosen = 0;
  // The number alone won't do, since a new context may hand out the same one again.
  if (context == ContextNumber() && chosen == program) return;
  context = ContextNumber();
  glUseProgram(chosen = program);
}

Program Make(const Shader& shader, bool clips) {
  Program program{.context = ContextNumber()};
  GLuint vertex = Compile(GL_VERTEX_SHADER, vertexCode, shader.name.Text());
  GLuint fragment = Compile(GL_FRAGMENT_SHADER, FragmentCode(shader, clips).c_str(), shader.name.Text());
  GLuint id = glCreateProgram();
  glAttachShader(id, vertex);
  glAttachShader(id, fragment);
  glLinkProgram(id);
  // Attached shaders are only marked here; they go away with the program.
  glDeleteShader(vertex);
  glDeleteShader(fragment);
  GLint good = 0;
  glGetProgramiv(id, GL_LINK_STATUS, &good);
  if (!good) {
    glDeleteProgram(id);
    // The id stays 0 but the context is set, so FindProgram doesn't compile the broken shader
    // again until the context changes.
    return program;
  }
  program.id = id;
  // glUniform1i below writes to the program in use.
  Choose(id);
  auto at = [id](const char* name) { return glGetUniformLocation(id, name); };
  program.size = at("u_size");
  program.textureSize = at("u_textureSize");
  program.time = at("u_time");
  program.features = at("u_features");
  // Samplers hold unit numbers, not textures, and keep them, so setting them once is enough.
  glUniform1i(at("_MainTex"), mainUnit);
  if (clips) {
    glUniform1i(at("u_shape0"), shapeUnit);
    glUniform1i(at("u_shape1"), shapeUnit + 1);
    glUniformBlockBinding(id, glGetUniformBlockIndex(id, "Clips"), 0);
  }
  int unit = propertyUnit;
  for (const ShaderProperty& property : shader.properties) {
    GLint location = property.name == "_MainTex" ? -1 : at(property.name.String().c_str());
    // The location is -1 for uniforms that the compiler dropped as unused. They take no unit: of
    // three textures with the second unused, the others get units 3 and 4.
    if (location < 0) continue;
    program.places.push_back({&property, location, unit});
    if (property.kind == ShaderProperty::Texture) glUniform1i(location, unit++);
  }
  return program;
}

Program& FindProgram(const Shader& shader, bool clips) {
  static std::unordered_map<std::uint64_t, Program>& programs = *new std::unordered_map<std::uint64_t, Program>;
  // The lowest bit tells the variants apart: name index 5 gives 10 without clips and 11 with them.
  Program& program = programs[std::uint64_t{shader.name.Index()} << 1 | (clips ? 1u : 0u)];
  // A new entry has context 0, so it is made here as soon as there is a context.
  if (program.context != ContextNumber()) program = Make(shader, clips);
  return program;
}

void SetProperty(const Place& place, const Material& material, const Properties* own) {
  base::Name name = place.property->name;
  if (place.property->kind == ShaderProperty::Texture) {
    // The graphic's own value wins over the material's. After those comes white for a texture, the
    // shader's initial value for the rest.
    Ref<Texture> texture = own ? own->FindTexture(name) : nullptr;
    if (!texture) texture = material.FindTexture(name);
    if (auto* streamed = AsStreamed(texture.Get())) streamed->Want(StreamedTexture::whole);
    BindTexture(place.unit, texture.Get());
    return;
  }
  const Properties::Value* value = own ? own->Find(name) : nullptr;
  if (!value) value = material.Find(name);
  if (!value) value = &place.property->initial;
  if (place.property->kind == ShaderProperty::Float) glUniform1f(place.location, (*value)[0]);
  else glUniform4fv(place.location, 1, value->data());
}

}  // namespace

bool BindTexture(int unit, const Texture* texture) {
  static const Texture& white = *new Texture("white", [] {
    Image image(1, 1);
    image.pixels.assign(4, 255);
    return image;
  }());
  glActiveTexture(GL_TEXTURE0 + static_cast<GLenum>(unit));  // first: the handle may have to be made, and that binds
  unsigned handle = (texture ? texture : &white)->Handle();
  glBindTexture(GL_TEXTURE_2D, handle);
  return handle != 0;
}

void Material::Prepare() const {
  // Compiles ahead only the variant without clips; the other one waits for its first use.
  if (_shader && ContextNumber() != 0) FindProgram(*_shader, false);
}

Compiled UseProgram(const Material& material, const Properties* own, bool clips, Vec2 textureSize,
                    const PassValues& pass) {
  const Shader* shader = material.GetShader();
  if (!shader) return Compiled::Missing;
  Program& program = FindProgram(*shader, clips);
  if (!program.id) return Compiled::Missing;
  Choose(program.id);
  // Uniforms stay with their program, so each remembers its own. A program just made has empty
  // optionals and gets everything.
  if (program.pass != pass) {
    program.pass = pass;
    glUniform2f(program.size, pass.size.x, pass.size.y);
    glUniform1f(program.time, pass.time);
  }
  if (program.sizeOfTexture != textureSize) {
    program.sizeOfTexture = textureSize;
    glUniform2f(program.textureSize, textureSize.x, textureSize.y);
  }
  if (program.featuresOn != material.Features()) {
    program.featuresOn = material.Features();
    glUniform1i(program.features, static_cast<GLint>(program.featuresOn));
  }
  for (const Place& place : program.places) SetProperty(place, material, own);
  // Answers Now on the first use, ByDrawing on the second and Before from then on. A program
  // compiled by Prepare still begins with Now.
  Compiled when = program.compiled;
  if (when != Compiled::Before) program.compiled = when == Compiled::Now ? Compiled::ByDrawing : Compiled::Before;
  return when;
}

}  // namespace engine
