/*
 * Writes one row of the table of ball looks into four materials. The ball and its preview get the
 * same cube maps and surface values, while base colour and glossiness go to the ball alone; shadow
 * and bloom share a cube map. Setup writes the same set of properties each time, so a new property
 * needs a value for every ball, or the last one's stays.
 */
#include "gameplay/ball/ball_visual_behaviour.h"

#include "foundation/resources/resource_system.h"
#include "foundation/util/math_extensions.h"
#include "network/data/entity_templates_holder.h"

using namespace Engine;

namespace Game {
namespace {

Ref<Picture> TextureOf(const Text& name) {
    // A blank name or a dash means no texture. The null is still handed to the materials, in place
    // of the previous ball's texture.
    if (name.IsBlank() || name == "-") return nullptr;
    return Client::ResourceSystem::Instance()->LoadAsset<Picture>(
        Client::EntityTemplatesHolder::GetPathToBallTexture(name));
}

}    // namespace

void BallVisualBehaviour::Setup(const Sheets::ballsVisualData& look) {
    // Both colours must be present in the row, as they are dereferenced without a check.
    BallMaterial->SetColor(ColorExtensions::ParseColor(*look.color));
    const Color emission = ColorExtensions::ParseColor(*look.emissioncolor);
    for (const auto& material : {BallMaterial, BallPreviewMaterial, BallBloomMaterial, BallShadowMaterial})
        material->SetColor("_EmissionColor", emission);

    const Ref<Picture> main = TextureOf(look.maincube), gloss = TextureOf(look.metallicglosscube),
                       glow = TextureOf(look.emissioncube), bloom = TextureOf(look.bloomcube);
    for (const auto& material : {BallMaterial, BallPreviewMaterial}) {
        material->SetTexture("_MainCube", main);
        material->SetTexture("_MetallicGlossCube", gloss);
        material->SetTexture("_EmissionCube", glow);
        material->SetFloat("_NormalPower", look.normalpower);
        material->SetFloat("_Metallic", look.metallic);
        material->SetFloat("_FresnelExp", look.fresnelexp);
        material->SetFloat("_ReflectionPower", look.reflectionpower);
        material->SetFloat("_AmbientPower", look.ambientpower);
    }
    BallMaterial->SetFloat("_Glossiness", look.glossiness);

    for (const auto& material : {BallShadowMaterial, BallBloomMaterial}) material->SetTexture("_BloomCube", bloom);
    BallShadowMaterial->SetFloat("_ShadowRadius", look.shadowradius);
    BallBloomMaterial->SetFloat("_BloomPower", look.bloompower);
}

}    // namespace Game
