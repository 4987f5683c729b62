#include "ui/meta_shell/profile/statistics.h"

#include "engine/ui/layout.h"
#include "foundation/config/project_configuration.h"
#include "foundation/util/format.h"
#include "integrations/fb_integration.h"
#include "integrations/track.h"
#include "network/handlers/network_layer.h"
#include "ui/kit/bare_button.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Left = 36, Inner = 948, FigureHeight = 148;
}    // namespace

Ref<ProfileMenuContentStatistics> ProfileMenuContentStatistics::Add(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Statistics");
    const Ref<ProfileMenuContentStatistics> block = page.Add<ProfileMenuContentStatistics>();
    const auto addSum = [&](float left, const Tone& tone, const char* words) {
        SceneObject& card = AddCard(page, {left, 668, 462, 156}, tone)->Host();
        AddLeftText(card, {162, 90, 290, 44}, words, Letters::Tiny, tone);
        return AddLeftText(card, {160, 22, 290, 66}, "", Letters::Title, tone);
    };
    block->LblLifetimeSilver = addSum(Left, Gold, "TOTAL SILVER");
    AddPicture(*block->LblLifetimeSilver->Host().Parent(), {10, 8, 136, 136}, "Items/Currency/ICN_coins_silver_3");
    block->LblLifetimeFollowers = addSum(522, Pink, "TOTAL FOLLOWERS");
    AddPicture(*block->LblLifetimeFollowers->Host().Parent(), {18, 14, 124, 124}, "UI/Icons/heart");
    const char* names[] = {"GAMES PLAYED", "WIN RATE", "LONGEST STREAK", "STRIKES", "SPARES", "PERFECT GAMES"};
    for (int i = 0; i < 6; ++i) {
        SceneObject& card = block->AddFigureCard(i, 308);
        block->LblStats.push_back(AddText(card, {10, 14, 288, 76}, "", Letters::Title));
        block->LblStats.back()->SetTint(WarmLetters);
        AddText(card, {10, 92, 288, 40}, names[i], Letters::Tiny)->SetTint(SoftLetters);
    }
    SceneObject& pins = block->AddFigureCard(6, Inner);
    AddPicture(pins, {270, 14, 120, 120}, "UI/Icons/pin");
    block->LblStats.push_back(AddLeftText(pins, {400, 14, 500, 76}, "", Letters::Title));
    block->LblStats.back()->SetTint(WarmLetters);
    AddLeftText(pins, {402, 92, 500, 40}, "PINS", Letters::Tiny)->SetTint(SoftLetters);

    block->LblFBTitle = AddText(page, {Left, 1400, Inner, 60}, "Take your game to every phone.", Letters::Text);
    const Ref<FaceButton> login = AddButton(page, {250, 1484, 520, 120}, Blue, "LOG IN WITH");
    SceneObject& sign = AddPicture(*login->Caption->Host().Parent(), {0, 0, 76, 76}, "UI/Icons/globe")->Host();
    sign.Add<Engine::LayoutElement>()->Wanted = {76, 76};
    block->BtnFB = login;
    return block;
}

/// What stands on it keeps to its middle, however high it is.
SceneObject& ProfileMenuContentStatistics::AddFigureCard(int index, float width) {
    const Box box{Left + 320 * float(index % 3), 862 + (FigureHeight + 24) * float(index / 3), width, FigureHeight};
    const Ref<Engine::Plate> card = AddPlate(Host(), box, Row(Plum));
    _cards.push_back(card);
    SceneObject& middle = AddArea(card->Host(), {0, 0, width, FigureHeight}, "Middle");
    Rectangle::On(middle)->Place({0.5f, 0.5f}, {}, {width, FigureHeight});
    middle.Add<Touchable>();
    BtnStats.push_back(AddBareButton(middle));
    return middle;
}

/// Other players have other colours, and nothing to log in with below.
void ProfileMenuContentStatistics::Dress(bool isOwn) {
    const float height = isOwn ? FigureHeight : FigureHeight + 64;
    for (std::size_t i = 0; i < _cards.size(); ++i) {
        _cards[i]->SetStyle(Row(isOwn ? Plum : Forest));
        Engine::Rectangle& place = _cards[i]->Area();
        place.SetSizeDelta({place.Width(), height});
        place.SetAnchoredPosition({place.AnchoredPosition().X, -862 - (height + 24) * float(i / 3)});
    }
}

void ProfileMenuContentStatistics::Setup(bool isOwn, const Ref<PlayerProfileDataProvider>& data,
                                         const Ref<Client::Services>& services) {
    constexpr const char* Events[] = {"profile_games",  "profile_winrate",      "profile_winstreak", "profile_strikes",
                                      "profile_spares", "profile_perfectGames", "profile_pins"};
    _services = services;
    Clear();
    Dress(isOwn);
    const auto& stats = *data->Shown.PlayerStats;
    LblLifetimeSilver->SetText(std::to_string(data->Shown.Silver));
    LblLifetimeFollowers->SetText(std::to_string(stats.TotalFollowers));
    const std::string figures[] = {std::to_string(stats.TotalMatches),     Format("{0}%", int(stats.WinRate * 100)),
                                   std::to_string(stats.LongestWinStreak), std::to_string(stats.TotalStrikes),
                                   std::to_string(stats.TotalSpares),      std::to_string(stats.IdealMatches),
                                   std::to_string(stats.DownedPins)};
    for (std::size_t i = 0; i < std::size(figures); ++i) {
        LblStats[i]->SetText(figures[i]);
        if (isOwn)
            _heard.Listen(BtnStats[i]->Command().OnClick(), Bind(this, [this, event = Events[i], data](UIButton&) {
                              Track(*_services, event, {{"profile_player_id", data->Shown.PlayerID}});
                          }));
    }
    _heard.Listen(BtnFB->Command().OnClick(), Bind<&ProfileMenuContentStatistics::HandleSocialLogin>(this));
    ShowLogin(isOwn);
}

void ProfileMenuContentStatistics::ShowLogin(bool isOwn) {
    const bool isOffered = isOwn && _services->Social && !ProjectConfiguration::Instance().ReviewMode;
    const bool isLoggedIn = isOffered && _services->Social->IsLoggedIn();
    BtnFB->Host().SetActive(isOffered);
    LblFBTitle->Host().SetActive(isOffered && !isLoggedIn);
    BtnFB->SetText(isLoggedIn ? "LOGGED IN WITH" : "LOG IN WITH");
    BtnFB->SetEnable(!isLoggedIn);
}

void ProfileMenuContentStatistics::HandleSocialLogin(UIButton&) {
    Track(*_services, "fb_login_tap");
    _services->Social->Login(Bind<&ProfileMenuContentStatistics::HandleLoggedIn>(this));
}

/// The next sign-in carries the new account.
void ProfileMenuContentStatistics::HandleLoggedIn(const Client::SocialLoginResult& result) {
    if (result.Error.Has() || result.IsCancelled) return;
    Track(*_services, "fb_login_success");
    if (_services->Network) _leaving = _services->Network->Disconnect();
}

}    // namespace UISystem
