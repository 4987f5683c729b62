#include <cmath>

#include "engine/render/clay.h"
#include "gameplay/looks/bowler_parts.h"

using namespace Engine;

/// The bowlers' bodies and clothes.
namespace BowlerFigures {

namespace {

Vector2 AroundUv(Vector3 place, Vector2 radii, float low, float high) {
    const float angle = std::atan2(place.X / radii.X, place.Z / radii.Y);
    return {0.5f + angle / (2 * float(M_PI)), 1 - (place.Y - low) / (high - low)};
}

// ------------------------------------------------------------------ head

Clay MakeSkull() {
    Clay clay(0.03f);
    clay.Egg({0, 0.225f, -0.005f}, {0.158f, 0.168f, 0.158f});
    clay.Egg({0, 0.125f, 0.03f}, {0.115f, 0.1f, 0.11f});
    for (const float side : {-1.0f, 1.0f}) {
        clay.Egg({side * 0.07f, 0.14f, 0.08f}, {0.055f, 0.05f, 0.05f});                            // cheeks
        clay.Egg({side * 0.162f, 0.185f, -0.005f}, {0.022f, 0.042f, 0.03f}, {0, side * 20, 0});    // ears
    }
    clay.Egg({0, 0.165f, 0.165f}, {0.02f, 0.019f, 0.022f});    // nose
    clay.Roll({0, -0.05f, -0.012f}, 0.056f, {0, 0.1f, -0.008f}, 0.052f);
    return clay;
}

Clay MakeHair(HairCut cut) {
    Clay clay(0.025f);
    switch (cut) {
        case HairCut::Quiff:
            clay.Egg({0, 0.262f, -0.03f}, {0.172f, 0.15f, 0.162f});
            clay.Egg({0, 0.17f, -0.07f}, {0.155f, 0.11f, 0.105f});
            clay.CutEgg({0, 0.13f, 0.17f}, {0.19f, 0.165f, 0.19f});
            clay.CutFlat({0, 0.09f, 0}, {0, -1, 0.3f});
            for (const float side : {-1.0f, 1.0f})
                clay.Roll({side * 0.158f, 0.27f, 0.03f}, 0.02f, {side * 0.163f, 0.19f, 0.035f}, 0.008f);    // sideburns
            // Swept up and over to one side.
            clay.Roll({0.1f, 0.325f, 0.075f}, 0.035f, {0.03f, 0.4f, 0.115f}, 0.04f);
            clay.Roll({0.04f, 0.34f, 0.1f}, 0.042f, {-0.05f, 0.405f, 0.115f}, 0.038f);
            clay.Roll({-0.03f, 0.345f, 0.095f}, 0.04f, {-0.125f, 0.37f, 0.08f}, 0.026f);
            clay.Roll({0, 0.38f, 0}, 0.06f, {0, 0.36f, -0.08f}, 0.06f);
            break;
        case HairCut::Long:
            clay.Egg({0, 0.255f, -0.025f}, {0.178f, 0.16f, 0.17f});
            clay.Egg({0, 0.11f, -0.09f}, {0.165f, 0.17f, 0.085f});
            clay.CutEgg({0, 0.125f, 0.17f}, {0.155f, 0.185f, 0.165f});
            for (const float side : {-1.0f, 1.0f}) {    // locks beside the face, turned up at the ends
                clay.Roll({side * 0.155f, 0.25f, 0.04f}, 0.036f, {side * 0.165f, 0.07f, 0.03f}, 0.034f);
                clay.Roll({side * 0.165f, 0.07f, 0.03f}, 0.034f, {side * 0.195f, 0.02f, 0.045f}, 0.016f);
            }
            clay.Roll({0.07f, 0.375f, 0.07f}, 0.035f, {-0.03f, 0.335f, 0.135f}, 0.03f);    // a fringe
            clay.Roll({0.07f, 0.37f, 0.07f}, 0.035f, {-0.115f, 0.3f, 0.1f}, 0.026f);
            clay.Roll({0.08f, 0.365f, 0.07f}, 0.03f, {0.125f, 0.29f, 0.095f}, 0.026f);
            break;
        case HairCut::Cap:
            clay.Egg({0, 0.19f, -0.035f}, {0.168f, 0.12f, 0.145f});
            clay.CutEgg({0, 0.13f, 0.16f}, {0.19f, 0.2f, 0.17f});
            clay.CutFlat({0, 0.09f, 0}, {0, -1, 0.3f});
            break;
    }
    return clay;
}

/// A cap with its peak to the front.
void AddCap(Mesh& mesh, const Look& look, const Clay& skull) {
    Clay dome(0.01f), peak(0.01f), button(0.01f);
    dome.Egg({0, 0.27f, -0.012f}, {0.172f, 0.138f, 0.176f}).Egg({0, 0.33f, 0.05f}, {0.12f, 0.07f, 0.1f});
    dome.CutFlat({0, 0.262f, 0}, {0, -1, 0.12f});
    peak.Egg({0, 0.285f, 0.17f}, {0.125f, 0.014f, 0.115f}, {10, 0, 0});
    button.Egg({0, 0.41f, -0.005f}, {0.02f, 0.01f, 0.02f});
    dome.AddTo(mesh, {.Cell = 0.024f, .Tint = look.Shirt, .Beside = {&peak, &skull}});
    peak.AddTo(mesh, {.Cell = 0.014f, .Tint = look.Trim, .Beside = {&dome}});
    button.AddTo(mesh, {.Cell = 0.01f, .Tint = look.Trim});
}

void MakeHead(Mesh& mesh, const Look& look) {
    const Clay skull = MakeSkull(), hair = MakeHair(look.Cut);
    skull.AddTo(mesh, {.Cell = 0.019f, .Beside = {&hair}, .UvOf = [](Vector3 place) {
                           return AroundUv(place, {1, 1}, 0, HeadPaintHigh);
                       }});
    // Hair has the picture's one white spot.
    const auto white = [](Vector3) { return Vector2{0.001f, 0.001f}; };
    hair.AddTo(mesh, {.Cell = 0.021f, .Tint = look.Hair, .Beside = {&skull}, .UvOf = white});
    if (look.Cut != HairCut::Cap) return;
    const std::size_t first = mesh.Vertices.size();
    AddCap(mesh, look, skull);
    for (std::size_t i = first; i < mesh.Vertices.size(); ++i) mesh.Vertices[i].Uv = white({});
}

// ------------------------------------------------------------------ shirt

void MakeTorso(Mesh& mesh, const Look& look) {
    Clay shirt(0.05f), collar(0.012f);
    shirt.Egg({0, 0.2f, 0}, {0.16f, 0.15f, 0.112f});
    shirt.Egg({0, 0.01f, 0.004f}, {0.172f, 0.23f, 0.134f});
    shirt.Roll({-0.122f, 0.28f, -0.004f}, 0.05f, {0.122f, 0.28f, -0.004f}, 0.05f);
    shirt.CutFlat({0, -0.095f, 0}, {0, -1, 0});
    // The collar stands up behind the neck; its ends are painted on the shirt.
    collar.Egg({0, 0.315f, -0.012f}, {0.08f, 0.085f, 0.078f});
    collar.CutFlat({0, 0.349f, 0}, {0, 1, 0.42f}).CutFlat({0, 0.34f, 0.04f}, {0, 0.3f, 1});

    shirt.AddTo(mesh, {.Cell = 0.026f, .Beside = {&collar}, .UvOf = [](Vector3 place) {
                           return AroundUv(place, {0.16f, 0.115f}, ShirtPaintLow, ShirtPaintHigh);
                       }});
    collar.AddTo(mesh, {.Cell = 0.012f, .Tint = look.Trim, .Beside = {&shirt}, .UvOf = [](Vector3) {
                            return Vector2{0.001f, 0.001f};
                        }});
}

void MakeSleeve(Mesh& mesh, const Look& look) {
    Clay sleeve, cuff(0.004f), arm;
    sleeve.Roll({0, 0.002f, 0}, 0.051f, {0, -0.15f, 0}, 0.063f).CutFlat({0, -0.118f, 0}, {0, -1, 0});
    cuff.Roll({0, -0.05f, 0}, 0.061f, {0, -0.17f, 0}, 0.066f);
    cuff.CutFlat({0, -0.139f, 0}, {0, -1, 0}).CutFlat({0, -0.109f, 0}, {0, 1, 0});
    arm.Roll({0, -0.08f, 0}, 0.041f, {0, -0.2f, 0}, 0.037f);
    sleeve.AddTo(mesh, {.Cell = 0.024f, .Tint = look.Shirt});
    cuff.AddTo(mesh, {.Cell = 0.017f, .Tint = look.Trim});
    arm.AddTo(mesh, {.Cell = 0.024f, .Tint = look.Skin, .Beside = {&cuff}});
}

/// The palm looks to the body, the thumb to the front.
void MakeForearm(Mesh& mesh, const Look& look, float side) {
    Clay arm(0.014f), band;
    arm.Roll({0, 0, 0}, 0.037f, {0, -0.165f, 0}, 0.028f);
    arm.Egg({0, -0.21f, 0}, {0.023f, 0.042f, 0.038f});
    for (int finger = 0; finger < 4; ++finger) {
        const float z = -0.027f + 0.0178f * finger, length = finger == 0 ? 0.042f : finger == 3 ? 0.05f : 0.056f;
        const Vector3 root{0, -0.236f, z}, middle{side * -0.004f, -0.236f - length * 0.6f, z * 1.05f};
        arm.Roll(root, 0.0115f, middle, 0.0108f);
        arm.Roll(middle, 0.0108f, middle + Vector3{side * -0.014f, -length * 0.5f, 0}, 0.0095f);
    }
    arm.Roll({0, -0.195f, 0.028f}, 0.014f, {side * -0.008f, -0.232f, 0.056f}, 0.0115f);
    arm.AddTo(mesh, {.Cell = 0.0125f, .Tint = look.Skin});
    if (side < 0) return;
    band.Roll({0, -0.1f, 0}, 0.035f, {0, -0.17f, 0}, 0.0335f);
    band.CutFlat({0, -0.163f, 0}, {0, -1, 0}).CutFlat({0, -0.132f, 0}, {0, 1, 0});
    band.AddTo(mesh, {.Cell = 0.014f, .Tint = look.Trim});
}

// ------------------------------------------------------------------ below the belt

void MakeHips(Mesh& mesh, const Look& look) {
    Clay hips(0.03f);
    hips.Egg({0, 0.01f, 0}, {0.145f, 0.085f, 0.108f});
    hips.AddTo(mesh, {.Cell = 0.03f, .Tint = look.Trousers});
}

void MakeThigh(Mesh& mesh, const Look& look) {
    Clay leg;
    leg.Roll({0, -0.01f, 0}, 0.077f, {0, -0.33f, 0}, 0.063f);
    leg.AddTo(mesh, {.Cell = 0.03f, .Tint = look.Trousers});
}

void MakeShin(Mesh& mesh, const Look& look) {
    constexpr float Floor = -0.368f;
    Clay leg, cuff(0.004f), shoe, toe, sole(0.006f);
    leg.Roll({0, 0, 0}, 0.063f, {0, -0.32f, -0.002f}, 0.058f).CutFlat({0, -0.285f, 0}, {0, -1, 0});
    cuff.Roll({0, -0.2f, 0}, 0.063f, {0, -0.33f, -0.002f}, 0.062f);
    cuff.CutFlat({0, -0.3f, 0}, {0, -1, 0}).CutFlat({0, -0.272f, 0}, {0, 1, 0});
    shoe.Roll({0, -0.27f, -0.006f}, 0.042f, {0, -0.325f, -0.012f}, 0.048f);
    shoe.Egg({0, -0.33f, 0.035f}, {0.051f, 0.044f, 0.09f}).CutFlat({0, -0.352f, 0}, {0, -1, 0});
    toe.Egg({0, -0.338f, 0.094f}, {0.054f, 0.036f, 0.058f}).CutFlat({0, -0.352f, 0}, {0, -1, 0});
    toe.CutFlat({0, -0.33f, 0.072f}, {0, 0.2f, -1});
    sole.Egg({0, -0.36f, 0.03f}, {0.059f, 0.05f, 0.128f});
    sole.CutFlat({0, Floor, 0}, {0, -1, 0}).CutFlat({0, -0.35f, 0}, {0, 1, 0});
    leg.AddTo(mesh, {.Cell = 0.028f, .Tint = look.Trousers, .Beside = {&cuff}});
    cuff.AddTo(mesh, {.Cell = 0.019f, .Tint = Darker(look.Trousers, 1.18f)});
    shoe.AddTo(mesh, {.Cell = 0.019f, .Tint = look.Shoes, .Beside = {&cuff, &sole}});
    toe.AddTo(mesh, {.Cell = 0.017f, .Tint = look.Toes, .Beside = {&shoe}});
    sole.AddTo(mesh, {.Cell = 0.016f, .Tint = Color::FromHex(0xf6efe0)});
}

}    // namespace

void MakePiece(Joint joint, const Look& look, Mesh& mesh) {
    switch (joint) {
        case Hips:
            return MakeHips(mesh, look);
        case Spine:
            return MakeTorso(mesh, look);
        case Head:
            return MakeHead(mesh, look);
        case LeftArm:
        case RightArm:
            return MakeSleeve(mesh, look);
        case LeftElbow:
            return MakeForearm(mesh, look, -1);
        case RightElbow:
            return MakeForearm(mesh, look, 1);
        case LeftLeg:
        case RightLeg:
            return MakeThigh(mesh, look);
        case LeftKnee:
        case RightKnee:
            return MakeShin(mesh, look);
        case JointCount:
            break;
    }
}

}    // namespace BowlerFigures
