#include "engine/render/ogre/shaders.h"

#include <algorithm>

// Colours are kept as square roots of light all the way: pictures are painted that way, products of
// two square roots need no conversion, and only sums are taken back to light.

namespace Engine {

const std::string_view VertexSource = R"(#version 330 core
in vec3 vertex;
in vec3 normal;
in vec2 uv0;
in vec2 uv1;
in vec4 colour;
uniform mat4 worldViewProj;
uniform mat4 world;
uniform vec4 _MainTex_ST;
out vec2 uv;
out vec2 lightUv;
out vec4 tint;
out vec3 place;
out vec3 facing;
out vec3 body;      // the place on the object itself

void main() {
    gl_Position = worldViewProj * vec4(vertex, 1.0);
    uv = uv0 * _MainTex_ST.xy + _MainTex_ST.zw;
    lightUv = uv1;
    tint = colour;
    place = (world * vec4(vertex, 1.0)).xyz;
    facing = mat3(world) * normal;
    body = vertex;
}
)";

const std::string_view FragmentHead = R"(#version 330 core
in vec2 uv;
in vec2 lightUv;
in vec4 tint;
in vec3 place;
in vec3 facing;
in vec3 body;
out vec4 result;
uniform vec4 _Color;
uniform vec3 viewer;
uniform sampler2D _MainTex;

// A picture of all directions, folded to a square: up in the middle, down in the corners.
vec2 Fold(vec3 way) {
    way /= abs(way.x) + abs(way.y) + abs(way.z);
    vec2 flat_ = way.y >= 0.0 ? way.xz : (1.0 - abs(way.zx)) * vec2(way.x >= 0.0 ? 1.0 : -1.0, way.z >= 0.0 ? 1.0 : -1.0);
    return flat_ * 0.484375 + 0.5;
}
)";

namespace {

/// Heights of what a mirror shows, as its camera has left them in the opacity.
const std::string HeightOfMirrored = R"(
void main() { result = vec4(texture(_MainTex, uv).aaa, 1.0); }
)";

const std::string Unlit = R"(
void main() { result = texture(_MainTex, uv) * tint * _Color; }
)";

const std::string Baked = R"(
uniform sampler2D _LightTex;
void main() {
    vec4 base = texture(_MainTex, uv) * tint * _Color;
    result = vec4(base.rgb * texture(_LightTex, lightUv).rgb * 2.0, base.a);
}
)";

const std::string Lane = R"(
uniform sampler2D _LightTex;
uniform sampler2D _SimplifiedPlanarReflection;
uniform sampler2D _SimplifiedPlanarReflectionDepth;
uniform float _NoDepthInPlanarReflection;
uniform mat4 _ReflectionView;
uniform float _Glossiness;
void main() {
    vec3 base = texture(_MainTex, uv).rgb * tint.rgb * _Color.rgb;
    vec3 lit = base * texture(_LightTex, lightUv).rgb * 2.0;

    vec3 towards = viewer - place;
    float distance_ = length(towards);
    float grazing = 1.0 - towards.y / distance_;
    vec3 mirrored = vec3(0.0);
    if (_NoDepthInPlanarReflection < 0.5) {    // weak devices mirror nothing, and need not look for it
        vec4 seen = _ReflectionView * vec4(place, 1.0);
        vec2 at = vec2(0.5) + seen.xy / seen.w * vec2(0.5, -0.5);
        // Boards are not quite level to each other, and oil spreads what stands upright.
        at.x += (base.g - 0.6) * 0.012;
        // The higher a thing stands above the boards, the more its image spreads: a pin's foot is sharp.
        float height = texture(_SimplifiedPlanarReflectionDepth, at).r * 2.0;
        float spread = (0.0035 + 0.02 / distance_) * clamp(height * 2.2, 0.05, 1.0);
        mirrored = texture(_SimplifiedPlanarReflection, at).rgb * 0.4
                 + texture(_SimplifiedPlanarReflection, at + vec2(0.0, spread)).rgb * 0.24
                 + texture(_SimplifiedPlanarReflection, at - vec2(0.0, spread)).rgb * 0.24
                 + texture(_SimplifiedPlanarReflection, at + vec2(0.0, 2.5 * spread)).rgb * 0.12;
    }
    float share = _Glossiness * (0.06 + 0.94 * pow(grazing, 4.0));
    result = vec4(sqrt(mix(lit * lit, mirrored * mirrored, share)), 1.0);
}
)";

// Things that move are lit by what can be seen from two places of the room.
const std::string Pin = R"(
const float Gloss = 1.0;
vec4 Paint() { return texture(_MainTex, uv) * _Color; }
float Open(vec3 n) { return clamp(0.8 + place.y * 3.0 + n.y * 0.3, 0.5, 1.5); }    // the deck is near
float Lamp(vec3 n, vec3 towards) { return 0.0; }
float Spot(vec3 n, vec3 towards) { return 0.0; }
)";

const std::string Ball = R"(
uniform sampler2D _MainCube;
float Gloss = 1.0;    // the holes are dull
// Where the paint is opaque it takes the ball's colour. The holes are for two fingers and the thumb.
vec4 Paint() {
    vec3 way = normalize(body);
    vec4 paint = texture(_MainCube, Fold(way));
    float hole = max(dot(way, vec3(0.156, 0.981, 0.118)), dot(way, vec3(-0.156, 0.981, 0.118)));
    hole = smoothstep(0.9925, 0.9945, max(hole, dot(way, vec3(0.0, 0.952, -0.305)) - 0.0015));
    Gloss = 1.0 - hole;
    return vec4(paint.rgb * mix(vec3(1.0), _Color.rgb, paint.a) * (1.0 - 0.94 * hole), 1.0);
}
float Open(vec3 n) { return clamp(0.9 + n.y * 0.7 + place.y * 0.5, 0.15, 1.6); }
// A soft lamp beside the camera: dark balls keep their shape.
float Lamp(vec3 n, vec3 towards) { return 0.55 * max(dot(n, towards), 0.0); }
// Its round image in the lacquer, above and to the left.
float Spot(vec3 n, vec3 towards) {
    return 0.65 * smoothstep(0.945, 0.99, dot(n, normalize(towards + vec3(0.35 * towards.z, 0.5, -0.35 * towards.x))));
}
)";

const std::string Polished = R"(
uniform sampler2D _NearRoom;
uniform sampler2D _FarRoom;
uniform sampler2D _NearLight;
uniform sampler2D _FarLight;
uniform vec4 _RoomSpan;    // z of the near and of the far place
uniform vec4 _EmissionColor;
uniform float _Glossiness;
uniform float _Metallic;
uniform float _FresnelExp;
uniform float _ReflectionPower;
uniform float _AmbientPower;    // 0, as where nobody sets it, counts as 1
void main() {
    vec4 base = Paint() * tint;
    vec3 n = normalize(facing);
    vec3 towards = normalize(viewer - place);
    float far = clamp((place.z - _RoomSpan.x) / (_RoomSpan.y - _RoomSpan.x), 0.0, 1.0);

    vec2 at = Fold(n);
    vec3 light = mix(texture(_NearLight, at).rgb, texture(_FarLight, at).rgb, far) * 2.0;
    vec3 lit = base.rgb * (light * Open(n) * (_AmbientPower > 0.0 ? _AmbientPower : 1.0) + Lamp(n, towards));
    lit /= max(1.0, max(lit.r, max(lit.g, lit.b)));    // an orange ball is no yellow one in bright light

    vec3 back = reflect(-towards, n);
    at = Fold(back);
    vec3 mirrored = mix(texture(_NearRoom, at).rgb, texture(_FarRoom, at).rgb, far) * 2.0;
    float share = _Glossiness * _ReflectionPower * (0.1 + 0.9 * pow(1.0 - max(dot(n, towards), 0.0), _FresnelExp));
    vec3 metal = mix(vec3(1.0), base.rgb * base.rgb * 3.0, _Metallic);
    vec3 shine = (mirrored * mirrored * metal * share + Spot(n, towards)) * Gloss;
    result = vec4(sqrt(lit * lit + shine) + _EmissionColor.rgb * base.rgb, base.a);
}
)";

// Skin and cloth: a large soft lamp beside the camera, the room's own light, and its glow around the edges.
const std::string Figure = R"(
uniform sampler2D _NearLight;
void main() {
    vec3 base = texture(_MainTex, uv).rgb * tint.rgb * _Color.rgb;
    vec3 n = normalize(facing);
    vec3 towards = normalize(viewer - place);
    vec3 lamp = 0.72 * (towards + vec3(towards.z, 1.35, -towards.x) * 0.55);
    float lit = clamp(dot(n, lamp) * 0.62 + 0.38, 0.0, 1.0);
    vec3 warm = mix(vec3(0.42, 0.30, 0.40), vec3(1.0, 0.96, 0.9), lit);    // shadows keep some colour
    vec3 room = texture(_NearLight, Fold(n)).rgb;
    float edge = 1.0 - max(dot(n, towards), 0.0);
    vec3 glow = room * (edge * edge * edge * (1.0 + n.y));
    float shine = lit * lit * lit * lit;
    shine *= shine * shine * shine;
    result = vec4(sqrt(base * base * (warm * warm * 0.92 + room * room * 0.8) + glow * glow + shine * 0.045), 1.0);
}
)";

// Marks the place of a ball that is elsewhere.
const std::string BallOutline = R"(
void main() {
    float rim = 1.0 - max(dot(normalize(facing), normalize(viewer - place)), 0.0);
    result = vec4(_Color.rgb, _Color.a * (0.12 + 0.3 * rim * rim + 0.58 * smoothstep(0.52, 0.64, rim)));
}
)";

const std::string DeckGlow = R"(
uniform float _BallImpact;
void main() { result = vec4(tint.rgb, tint.a * _BallImpact * 0.8); }
)";

const std::string Gray = R"(
uniform float _GrayscaleAmount;
void main() {
    vec4 base = texture(_MainTex, uv) * tint * _Color;
    result = vec4(mix(base.rgb, vec3(dot(base.rgb, vec3(0.3, 0.59, 0.11))), _GrayscaleAmount), base.a);
}
)";

/// Blurs along one direction only; the other one is a pass of its own.
std::string BlurAlong(const std::string& direction) {
    return R"(
uniform float _Blur;
void main() {
    vec2 off = _Blur * )" +
           direction + R"( / vec2(textureSize(_MainTex, 0));
    result = vec4(texture(_MainTex, uv).rgb * 0.227 + (texture(_MainTex, uv + off * 1.385).rgb + texture(_MainTex, uv - off * 1.385).rgb) * 0.316
                  + (texture(_MainTex, uv + off * 3.231).rgb + texture(_MainTex, uv - off * 3.231).rgb) * 0.0705, 1.0);
}
)";
}

const std::string BlurUpwards = BlurAlong("vec2(0.0, 1.0)");
const std::string BlurSideways = BlurAlong("vec2(1.0, 0.0)");

const std::string Bright = R"(
uniform float _Threshold;
void main() {
    vec2 off = 2.0 / vec2(textureSize(_MainTex, 0));
    vec3 sum = (texture(_MainTex, uv + off).rgb + texture(_MainTex, uv - off).rgb +
                texture(_MainTex, uv + vec2(off.x, -off.y)).rgb + texture(_MainTex, uv + vec2(-off.x, off.y)).rgb) * 0.25;
    float most = max(sum.r, max(sum.g, sum.b));
    result = vec4(sum * clamp((most - _Threshold) / (1.001 - _Threshold), 0.0, 1.0), 1.0);
}
)";

const std::string Soften = R"(
void main() {
    vec2 pixel = 1.0 / vec2(textureSize(_MainTex, 0));
    vec3 sum = texture(_MainTex, uv).rgb * 2.0;
    for (int i = 0; i < 6; ++i) {    // two rings
        vec2 way = vec2(cos(float(i) * 1.0472), sin(float(i) * 1.0472));
        sum += texture(_MainTex, uv + way * pixel * 1.4).rgb * 1.2;
        sum += texture(_MainTex, uv + way.yx * pixel * 3.1).rgb * 0.6;
    }
    result = vec4(sum / 12.8, 1.0);
}
)";

// Streaks that run to the middle of the picture, where it stays sharp; the last picture drags behind.
const std::string MotionBlur = R"(
uniform sampler2D _CopyFrame;
uniform float _motionBlurPower;
uniform float _motionBlurOffset;
uniform float _motionBlurScreenFade;
void main() {
    vec2 way = uv - vec2(0.5, 0.42);
    float edge = smoothstep(_motionBlurScreenFade * 0.5, 0.75, length(way));
    vec2 streak = way * edge * _motionBlurPower * (0.02 + _motionBlurOffset);
    // Each pixel starts elsewhere, or a streak is a row of copies.
    float start = fract(52.98 * fract(dot(gl_FragCoord.xy, vec2(0.0671, 0.00584))));
    vec2 from = uv - streak * start;
    vec3 sum = texture(_MainTex, from).rgb + texture(_MainTex, from - streak).rgb
             + texture(_MainTex, from - streak * 2.0).rgb + texture(_MainTex, from - streak * 3.0).rgb;
    vec3 last = texture(_CopyFrame, uv - streak).rgb;
    result = vec4(mix(sum * 0.25, last, min(edge * _motionBlurPower * 0.12, 0.4)), 1.0);
}
)";

const std::string Sum = R"(
uniform sampler2D _GlowTex;
uniform float _Intensity;
void main() {
    vec3 base = texelFetch(_MainTex, ivec2(uv * vec2(textureSize(_MainTex, 0))), 0).rgb;
    vec3 glow = texture(_GlowTex, uv).rgb * _Intensity;
    result = vec4(base + glow * (1.0 - base * 0.6), 1.0);
}
)";

// Pixel by pixel. Mixing neighbours, as for another size, takes the processor three times as long.
const std::string Copy = R"(
void main() { result = texelFetch(_MainTex, ivec2(uv * vec2(textureSize(_MainTex, 0))), 0); }
)";

// Mixes neighbours, for another size.
const std::string Stretch = R"(
void main() { result = texture(_MainTex, uv); }
)";

// Where the brightness jumps, mixes the colours along the edge: against jagged edges in a finished picture. Green tells
// brightness well enough.
const std::string Edges = R"(
void main() {
    vec3 own = texture(_MainTex, uv).rgb;
    // Single pixels: mixing them costs the processor much, and most lie beside no edge.
    ivec2 last = textureSize(_MainTex, 0) - 1, at = ivec2(uv * vec2(last + 1));
    ivec2 low = max(at - 1, ivec2(0)), high = min(at + 1, last);
    vec4 corners = vec4(texelFetch(_MainTex, low, 0).g, texelFetch(_MainTex, ivec2(high.x, low.y), 0).g,
                        texelFetch(_MainTex, ivec2(low.x, high.y), 0).g, texelFetch(_MainTex, high, 0).g);
    float least = min(own.g, min(min(corners.x, corners.y), min(corners.z, corners.w)));
    float most = max(own.g, max(max(corners.x, corners.y), max(corners.z, corners.w)));
    result = vec4(own, 1.0);
    if (most - least < max(0.04, most * 0.125)) return;

    vec2 along = vec2(corners.z + corners.w - corners.x - corners.y, corners.x + corners.z - corners.y - corners.w);
    float shorter = min(abs(along.x), abs(along.y)) + max(dot(corners, vec4(0.03)), 0.008);
    along = clamp(along / shorter, -8.0, 8.0) / vec2(last + 1);
    vec3 near = (texture(_MainTex, uv - along / 6.0).rgb + texture(_MainTex, uv + along / 6.0).rgb) * 0.5;
    vec3 wide = near * 0.5 + (texture(_MainTex, uv - along * 0.5).rgb + texture(_MainTex, uv + along * 0.5).rgb) * 0.25;
    result.rgb = wide.g < least || wide.g > most ? near : wide;
}
)";

using Blend = ShaderSource::Blend;

const std::vector<ShaderSource> Sources{
    {"Unlit", Unlit, {"_MainTex"}, Blend::ByOpacity, true},
    {"Baked", Baked, {"_MainTex", "_LightTex"}},
    {"Shadow", Unlit, {"_MainTex"}, Blend::ByOpacity},
    {"Bowling/Lane",
     Lane,
     {"_MainTex", "_LightTex", "_SimplifiedPlanarReflection", "_SimplifiedPlanarReflectionDepth"}},
    {"Bowling/DeckGlow", DeckGlow, {"_MainTex"}, Blend::Additive, true},
    {"Bowling/Ball", Ball + Polished, {"_MainCube", "_NearRoom", "_FarRoom", "_NearLight", "_FarLight"}},
    {"Bowling/BallOutline", BallOutline, {"_MainTex"}, Blend::ByOpacity},
    {"Bowling/Figure", Figure, {"_MainTex", "_NearLight"}},
    {"Bowling/Pin", Pin + Polished, {"_MainTex", "_NearRoom", "_FarRoom", "_NearLight", "_FarLight"}},
    {"Bowling/Pin/PinTransparent",
     Pin + Polished,
     {"_MainTex", "_NearRoom", "_FarRoom", "_NearLight", "_FarLight"},
     Blend::ByOpacity},
    {"Particles/Additive", Unlit, {"_MainTex"}, Blend::Additive, true},
    {"Particles/Blended", Unlit, {"_MainTex"}, Blend::ByOpacity, true},
    {"Custom/SH_UIGrayscale", Gray, {"_MainTex"}, Blend::ByOpacity, true},
    {"Effects/MotionBlur", MotionBlur, {"_MainTex", "_CopyFrame"}, Blend::None, true},
    {"Effects/Copy", Copy, {"_MainTex"}, Blend::None, true},
    {"Effects/Stretch", Stretch, {"_MainTex"}, Blend::None, true},
    {"Hidden/SH_ReflectionCameraTexturePosition", HeightOfMirrored, {"_MainTex"}, Blend::None, true},
    {"Effects/Bright", Bright, {"_MainTex"}, Blend::None, true},
    {"Effects/Soften", Soften, {"_MainTex"}, Blend::None, true},
    {"Effects/Edges", Edges, {"_MainTex"}, Blend::None, true},
    {"Effects/Sum", Sum, {"_MainTex", "_GlowTex"}, Blend::None, true},
    {"Custom/SH_VerticalBlur", BlurUpwards, {"_MainTex"}, Blend::None, true},
    {"Custom/SH_HorisontalBlur", BlurSideways, {"_MainTex"}, Blend::None, true},
};

}    // namespace

const ShaderSource& FindShaderSource(std::string_view name) {
    const auto found = std::ranges::find(Sources, name, &ShaderSource::Name);
    return found == Sources.end() ? Sources.front() : *found;
}

}    // namespace Engine
