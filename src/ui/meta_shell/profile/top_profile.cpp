#include "ui/meta_shell/profile/top_profile.h"

#include "common/constants.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "model/configs/match/fame_levels.h"
#include "modules/player_visual_manager.h"
#include "network/data/config_system.h"
#include "network/data/entity_templates_holder.h"
#include "ui/framework/windows/windows_pool.h"
#include "ui/meta_shell/profile/change_windows.h"

using namespace Kit;

namespace UISystem {

namespace {

/// A figure and what it is, beside a picture. A tap tells more.
Ref<Engine::Label> AddFact(SceneObject& parent, Box box, std::string_view picture, std::string_view words,
                           std::string_view explanation) {
    SceneObject& card = AddPlate(parent, box, Well(32))->Host();
    card.Add<Touchable>();
    card.Add<TooltipButton>()->Description = explanation;
    AddPicture(card, {6, 14, 104, 104}, picture);
    AddLeftText(card, {118, 16, box.Width - 126, 40}, words, Letters::Tiny)->SetTint(SoftLetters);
    return AddLeftText(card, {118, 58, box.Width - 126, 56}, "", Letters::Head);
}

}    // namespace

Ref<ProfileMenuContentTopProfile> ProfileMenuContentTopProfile::Add(SceneObject& panel) {
    SceneObject& root = AddLayer(panel, "TopProfile");
    const Ref<ProfileMenuContentTopProfile> top = root.Add<ProfileMenuContentTopProfile>();
    top->ImgBack = AddGlow(root, {-20, -20, 420, 420}, Violet.Middle, 0.7f);
    const Ref<FaceButton> avatar = AddAvatar(root, {48, 56, 256, 256}, Gold, "Avatars/avatar_1");
    top->ImgAvatar = AvatarOn(*avatar);
    top->BtnChangeAvatar = AddSignButton(root, {242, 246, 80, 80}, Green, "UI/Icons/pen");
    top->ObjAvatarDot = &AddDot(root, {306, 60});
    top->LblRank = AddTag(root, {352, 172, 380, 66}, Gold, "");
    top->LblLeagueName = AddFact(root, {36, 364, 374, 132}, "Leagues/league_1", "LEAGUE",
                                 "Silver from matches counts here. The best of a season rise to the next league.");
    top->ImgLeagueIcon = top->LblLeagueName->Host().Parent()->FindAllBelow<Engine::Image>().back();
    top->LblRating =
        AddFact(root, {422, 364, 260, 132}, "UI/Icons/trophy", "RATING", "Won matches raise it. It opens new tours.");
    top->LblCharisma = AddFact(root, {694, 364, 290, 132}, "UI/Stats/charisma", "CHARISMA",
                               "Every ball and every piece of gear adds to it, more with each level.");
    for (const Handle<Engine::Label>& fact : {top->LblLeagueName, top->LblRating, top->LblCharisma})
        top->TooltipFacts.push_back(fact->Host().FindAbove<TooltipButton>());
    return top;
}

void ProfileMenuContentTopProfile::Setup(bool isOwn, const Ref<PlayerProfileDataProvider>& data,
                                         const Ref<Client::Services>& services) {
    constexpr const char* Events[] = {"profile_league", "profile_rating", "profile_charisma"};
    Clear();
    _isOwn = isOwn;
    _data = data;
    _services = services;
    const auto& shown = data->Shown;
    ImgBack->SetTint(isOwn ? Game::Constants::ProfileChangeableTabColor : Game::Constants::ProfileViewonlyTabColor);
    BtnChangeAvatar->Host().SetActive(isOwn);
    _heard.Listen(BtnChangeAvatar->Command().OnClick(), Bind<&ProfileMenuContentTopProfile::HandleChangeAvatar>(this));
    _heard.Listen(data->AvatarID, Bind<&ProfileMenuContentTopProfile::HandleAvatar>(this));
    for (std::size_t i = 0; i < std::size(Events); ++i)
        TooltipFacts[i]->OnTooltipClick = Bind(this, [this, event = Events[i]] {
            Track(*_services, event, {{"profile_player_id", _data->Shown.PlayerID}});
        });

    LblRating->SetText(std::to_string(shown.Rating));
    LblCharisma->SetText(Format("{0:0.00}%", shown.Charisma));
    const auto levels = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::FameLevelConfig>();
    const auto level = levels ? levels->GetFameLevel(shown.PlayerStats->Followers) : nullptr;
    LblRank->SetText(level ? UIUtils::GetUpperString(level->Title.OrEmpty()) : "");
    const auto league = services->Templates ? services->Templates->GetVisualLeagueData(shown.CurrentLeagueId) : nullptr;
    ImgLeagueIcon->Host().SetActive(bool(league));
    LblLeagueName->SetText(league ? league->name : Text("-"));
    if (league) ImgLeagueIcon->SetSource(PictureAt("Leagues/" + league->icon.OrEmpty()));
}

void ProfileMenuContentTopProfile::HandleAvatar(const Text& avatarId) {
    if (const auto* avatar = Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(avatarId))
        ImgAvatar->SetSource(avatar->AvatarTexture);
    ObjAvatarDot->SetActive(_isOwn && _services->Visuals && !_services->Visuals->IsAvatarWindowShowed());
}

void ProfileMenuContentTopProfile::HandleChangeAvatar(UIButton&) {
    ObjAvatarDot->SetActive(false);
    Track(*_services, "profile_userpic");
    if (!_changeAvatar) _changeAvatar = Make<ChangeAvatarWindowController>(_services);
    WindowsPool::Instance().ShowWindow(_changeAvatar, WindowLayer::High);
}

}    // namespace UISystem
