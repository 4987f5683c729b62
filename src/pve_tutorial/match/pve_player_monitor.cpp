/*
 * Shows the player's avatar and name, the sponsor, and the extra effect of the throw. Add builds
 * the parts with the effect hidden, and SetupPlayer fills in the person from the local looks and
 * the sponsor configuration. After SetExtraEffectHelper, changes of the effect arrive in
 * HandleEffect, which only ever shows the icon; ResetState is what hides it again.
 */
#include "pve_tutorial/match/pve_player_monitor.h"

#include "gameplay/looks/visual_configs.h"
#include "model/configs/match/pve_levels.h"
#include "model/progression/sponsors.h"
#include "network/data/config_system.h"

using namespace Kit;

namespace PVE {

Ref<PVEPlayerMonitorScreen> PVEPlayerMonitorScreen::Add(SceneObject& sheet) {
    SceneObject& root = AddArea(sheet, {36, 40, 340, 150}, "Player");
    const Ref<PVEPlayerMonitorScreen> monitor = root.Add<PVEPlayerMonitorScreen>();
    AddPlate(root, {0, 0, 136, 136}, Raised(Gold, AvatarRelief));
    // The clip lies 9 inside the plate on each side: 136 - 2 * 9 = 118.
    SceneObject& clip = AddRoundClip(root, {9, 9, 118, 118}, 31);
    AddLayer(clip, "Ground").Add<Image>()->SetTint(Night.Middle);
    monitor->_avatar = AddPicture(clip, {0, 0, 118, 118}, "");
    monitor->_nick = AddLeftText(root, {156, 0, 190, 54}, "", Letters::Head);
    ShowAsName(*monitor->_nick);
    monitor->_nick->SetLeastSize(26);    // there is little room, and a new player's name is twelve letters long
    monitor->_sponsor = UISystem::SponsorFrame::Add(root, {154, 60, 78, 78}, {22, 4, 4, 4, 8, 10}, 6);
    SceneObject& effect = AddPlate(root, {250, 60, 78, 78}, Raised(Violet, {22, 4, 4, 4, 8, 10}))->Host();
    monitor->_imgExtraEffectIcon = AddPicture(effect, {6, 4, 66, 66}, "");
    monitor->_objExtraEffectBack = &effect;
    effect.SetActive(false);
    return monitor;
}

void PVEPlayerMonitorScreen::SetupPlayer(const Client::PlayerData& player, const Text& sponsorId) {
    const auto& looks = *Game::LocalConfigHolder::Default();
    _nick->SetText(player.Nick.Get());
    const auto* avatar = looks.VisualPlayerConfig->GetAvatarData(player.AvatarID.Get());
    // With no data for the avatar the picture keeps its former source.
    if (avatar) _avatar->SetSource(avatar->AvatarTexture);
    const auto* sponsor = looks.VisualSponsorConfig->GetSponsorData(sponsorId);
    // Without looks for this id the whole frame is hidden, and the configuration is not consulted.
    _sponsor->Host().SetActive(sponsor != nullptr);
    if (!sponsor) return;
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::SponsorsConfig>();
    const auto signedOne = config ? config->GetSponsor(sponsorId) : nullptr;
    // A missing configuration or an id unknown to it counts as not premium; the texture is shown
    // all the same.
    _sponsor->SetupSponsor(sponsor->Texture, signedOne && signedOne->IsPremium);
}

void PVEPlayerMonitorScreen::SetExtraEffectHelper(const Ref<Game::ExtraEffectHelper>& helper) {
    helper->EffectType().Bind(Bind<&PVEPlayerMonitorScreen::HandleEffect>(this));
}

/// It stays for the rest of the throw, also when the effect itself is over.
void PVEPlayerMonitorScreen::HandleEffect(Game::ExtraEffectHelper::ExtraEffectType effect) {
    const auto* looks = Game::LocalConfigHolder::Default()->VisualItemsConfig->GetSetupForExtraEffect(effect);
    // An effect without looks or icon changes nothing, so an icon shown earlier in the throw
    // remains.
    if (!looks || !looks->Icon) return;
    _imgExtraEffectIcon->SetSource(looks->Icon);
    _objExtraEffectBack->SetActive(true);
}

}    // namespace PVE
