#include "match_flow/windows/prepare_match_window.h"

#include <cmath>

#include "common/constants.h"
#include "engine/math/random.h"
#include "engine/scene/time.h"
#include "foundation/config/settings.h"
#include "foundation/scheduling/director.h"
#include "foundation/sound/sound_behaviour.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/input/vibration.h"
#include "gameplay/looks/visual_configs.h"
#include "integrations/track.h"
#include "model/configs/match/rooms_config.h"
#include "modules/tutorial_module.h"
#include "network/data/config_system.h"
#include "player/analytic_data.h"
#include "player/player_data.h"
#include "protocol/messages/match.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/meta_shell/profile/profile_data_provider.h"

using namespace Kit;
using Tutorial::TutorialStage;

namespace UISystem {

namespace {

constexpr float FaceSize = 292;

/// A strip of pictures that runs down, again and again.
class OpponentSearch : public Engine::Appearance {
public:
    float Height = 0;    // after which it looks as at the beginning

    void Update() override {
        constexpr float Speed = 1900;    // units a second
        Shift.Y = -std::fmod(-Shift.Y + Speed * Time::FrameSeconds(), Height);
    }
};

/// Is seen flying in from the right, and what it hits springs back.
class CrashesIn : public Engine::Appearance {
public:
    std::vector<Handle<SceneObject>> Hit;
    Handle<SceneObject> Flash;

    void Play() { _time = 0; }
    void Update() override {
        constexpr float Seconds = 0.22f, Way = 900;
        if (_time >= Seconds) return;
        _time += Time::FrameSeconds();
        const float share = std::min(1.0f, _time / Seconds);
        Shift.X = Way * (1 - share * share);
        if (share < 1) return;
        for (const auto& hit : Hit) Pop(*hit, 0.08f);
        Flash->SetActive(false);
        Flash->SetActive(true);
    }

private:
    float _time = 1;
};

SceneObject& AddRunningFaces(SceneObject& clip) {
    SceneObject& strip = AddArea(clip, {0, 0, FaceSize, FaceSize}, "Faces");
    const auto& avatars = Game::LocalConfigHolder::Default()->VisualPlayerConfig->AvatarData;
    for (std::size_t i = 0; i <= avatars.size(); ++i)
        AddPicture(strip, {0, -FaceSize * static_cast<float>(i), FaceSize, FaceSize}, "Avatars/avatar_1")
            ->SetSource(avatars[i % avatars.size()].AvatarTexture);
    strip.Add<OpponentSearch>()->Height = FaceSize * static_cast<float>(avatars.size());
    return strip;
}

}    // namespace

Ref<PrepareMatchSide> PrepareMatchSide::Add(SceneObject& sheet, Box box, const Tone& tone, const Tone& light) {
    const Ref<Plate> panel = AddPanel(sheet, box, tone);
    SceneObject& root = panel->Host();
    const Ref<PrepareMatchSide> side = root.Add<PrepareMatchSide>();
    side->_panel = panel;
    side->_tone = tone;
    SceneObject& shine = AddRoundClip(root, Box{0, 0, box.Width, box.Height}.Shrunk(5), 43);
    AddRays(shine, {-306, -314, 1100, 1100}, light.Middle, 0.75f);
    AddGlow(shine, {-56, -64, 600, 600}, light.Middle);
    side->_shine = &shine;
    AddPlate(root, {84, 76, 320, 320}, Raised(Gold, CardRelief));
    SceneObject& clip = AddRoundClip(root, {98, 90, FaceSize, FaceSize}, 28);
    side->ImgAvatar = AddPicture(clip, {0, 0, FaceSize, FaceSize}, "Avatars/avatar_1");
    side->_faces = &AddRunningFaces(clip);
    side->LblNick = AddText(root, {16, 430, box.Width - 32, 110}, "", Letters::Title, tone);
    side->LblNick->SetSize(76);
    ShowAsName(*side->LblNick);
    side->LblRating = AddPrice(root, {16, 552, box.Width - 32, 88}, "UI/Icons/trophy", "", tone);
    side->LblRating->SetTint(WarmLetters);
    side->_rating = side->LblRating->Host().Parent();
    side->SwitchFaces(false);
    return side;
}

void PrepareMatchSide::SwitchFaces(bool areRunning) {
    _faces->SetActive(areRunning);
    ImgAvatar->Host().SetActive(!areRunning);
    _rating->SetActive(!areRunning);
    _shine->SetActive(!areRunning);
    _panel->SetStyle(Framed(areRunning ? Night : _tone, 48, 5, 12));
}

void PrepareMatchSide::ShowSearch(bool isGoingOn) {
    SwitchFaces(true);
    _faces->SetActive(isGoingOn);
    LblNick->SetText(isGoingOn ? "SEARCHING…" : "NO MATCH NOW");
}

void PrepareMatchSide::Show(const Text& nick, const Text& avatar, std::int32_t rating) {
    SwitchFaces(false);
    LblNick->SetText(nick.IsBlank() ? Text(Game::Constants::DEFAULT_NICK) : nick);
    LblRating->SetText(std::to_string(rating));
    const auto* look = Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(avatar);
    if (look) ImgAvatar->SetSource(look->AvatarTexture);
}

void PrepareMatchView::LayOut(SceneObject& root) {
    AddBackdrop(root, PersonalKind);
    SceneObject& sheet = AddSheet(root, Edge::Middle);
    AddRays(sheet, {-560, -80, 2200, 2200}, Violet.Middle, 0.5f);
    Player = PrepareMatchSide::Add(sheet, {36, 84, 488, 716}, Lagoon, Blue);
    Opponent = PrepareMatchSide::Add(sheet, {556, 154, 488, 716}, Wine, Pink);
    AddGlow(sheet, {60, 740, 960, 600}, Gold.Middle, 0.8f);
    AddPicture(sheet, {210, 912, 250, 230}, "Items/Currency/ICN_coins_silver_6");
    LblPrize = AddLeftText(sheet, {480, 912, 500, 230}, "", Letters::Huge, Orange);
    LblPrize->SetSize(180);
    LblPrize->SetTint(WarmLetters);

    Stats = PrepareMatchStats::Add(sheet, {36, 1200, 1008, 420});
    BtnCancel = AddButton(sheet, {340, 1350, 400, 120}, Red, "CANCEL");
    LblTips = AddText(sheet, {90, 1680, 900, 150}, "", Letters::Text, Plum);
    LblTips->SetSize(42);

    SceneObject& flash = AddLayer(root, "Flash");
    flash.Add<Image>();
    ComeIn(flash, Way::Flashes);
    flash.SetActive(false);
    Opponent->Host().Add<CrashesIn>([&](CrashesIn& crash) {
        crash.Flash = &flash;
        crash.Hit = {&Player->Host(), &Opponent->Host(), &LblPrize->Host()};
    });
}

void PrepareMatchView::ShowSearch(bool isGoingOn) {
    Opponent->ShowSearch(isGoingOn);
    Stats->Host().SetActive(false);
}

void PrepareMatchView::ShowMeeting() {
    Opponent->Host().Find<CrashesIn>()->Play();
    Stats->Host().SetActive(true);
}

// ---- The search

PrepareMatchController::PrepareMatchController(const Ref<Client::Services>& services) : _services(services) {
    _isFullScreen = true;
}
PrepareMatchController::~PrepareMatchController() = default;

void PrepareMatchController::OnWindowDidShow() {
    PrepareMatchView& view = Shown();
    const Client::PlayerData& player = *_services->Player;
    const auto room =
        Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::RoomsConfig>()->GetRoomData(SelectedRoomId);
    Listen(_tips->NewTipChoosen, Bind<&PrepareMatchController::ShowTip>(this));
    _tips->StartTips(0);
    Listen(view.BtnCancel->Command().OnClick(), Bind<&PrepareMatchController::Cancel>(this));
    ListenWithErrors(*_services->Network, Bind<&PrepareMatchController::OnMatchFoundResponse>(this));
    Listen(_services->Network->OnAnswersLost, Bind<&PrepareMatchController::HandleAnswersLost>(this));

    view.LblPrize->SetText(UIUtils::CurrencyFormat(static_cast<float>(room->WinSilver)));
    view.Player->Show(player.Nick.Value(), player.AvatarID.Value(), player.Rating.Value());
    view.ShowSearch(true);
    view.Host().GetOrAdd<SoundBehaviour>()->Play(SoundTypes::PrematchOpponentSearch, true);
    const auto& tutorial = _services->Tutorial;
    const bool mustPlay = room->RoomId == 1 && tutorial && tutorial->IsStageActive(TutorialStage::Fifth);
    view.BtnCancel->Host().SetActive(!mustPlay);
    Director::Instance().StateScheduler().Schedule(Bind<&PrepareMatchController::RequestServerMatch>(this),
                                                   FAKE_WAITING_TIME + 1.5f * Random::Share());
    Director::Instance().SimpleTimer().StartTimer(TickTimer::TimerType::MatchLoading, true);
    Client::AnalyticData told = player.GetAnalyticPlayerStats();
    told.Add("room_id", SelectedRoomId);
    Track(*_services, "prematch", told);
}

void PrepareMatchController::OnWindowWillHide() {
    _tips->StopTips();
    _asked = nullptr;
    Director::Instance().StateScheduler().UnscheduleAllByTarget(this);
}

void PrepareMatchController::RequestServerMatch() {
    auto request = Make<Shared::Messages::StartMatchRequest>();
    request->RoomID = SelectedRoomId;
    request->ControlType = Settings::ControlType();
    _asked = request;
    _services->Network->Send(request);
}

void PrepareMatchController::HandleAnswersLost() {
    if (_asked) RequestServerMatch();
}

void PrepareMatchController::OnMatchFoundResponse(const Ref<Shared::Messages::StartMatchResponse>& response) {
    if (!_asked || response->RequestId != _asked->RequestId) return;    // of a search that was called off
    _asked = nullptr;
    if (response->Error || !response->OpponentPlayerData) {
        LogWarning("match", "no opponent was found: ", response->ToString());
        Shown().ShowSearch(false);
        Shown().Host().Find<SoundBehaviour>()->Stop();
        Shown().BtnCancel->Host().SetActive(true);
        return;
    }
    PrepareMatchView& view = Shown();
    const auto& opponent = response->OpponentPlayerData;
    view.BtnCancel->Host().SetActive(false);
    view.Opponent->Show(opponent->Nick, opponent->Avatar, opponent->Rating);
    view.ShowMeeting();

    const auto own = Make<PlayerProfileDataProvider>(_services->Player),
               other = Make<PlayerProfileDataProvider>(_services->Player);
    own->Setup();
    other->Setup(opponent);
    const auto figures = [](const PlayerProfileDataProvider& who) {
        const auto& shown = who.Shown;
        return PrepareMatchStats::Figures{shown.PlayerStats->WinRate, shown.EquipRate, shown.Charisma};
    };
    view.Stats->Setup(figures(*own), figures(*other));
    view.Host().Find<SoundBehaviour>()->Play(SoundTypes::PrematchOpponentFound, false);
    Vibration::Taptic(Vibration::PresetType::HeavyImpact);

    bool isInTutorial = false;
    for (const TutorialStage stage :
         {TutorialStage::First, TutorialStage::Second, TutorialStage::Fifth, TutorialStage::Eight})
        isInTutorial |= _services->Tutorial && _services->Tutorial->IsStageActive(stage);
    Director::Instance().StateScheduler().Schedule(Bind<&PrepareMatchController::Announce>(this),
                                                   isInTutorial ? 4.0f : 5);
}

void PrepareMatchController::Cancel(UIButton&) {
    Track(*_services, "prematch_cancel", {{"room_id", SelectedRoomId}});
    Director::Instance().StateScheduler().Unschedule(Bind<&PrepareMatchController::RequestServerMatch>(this));
    OnCancelMatch.Raise();
}

namespace {
const RegisterWindow<PrepareMatchController, PrepareMatchView> window;
}

}    // namespace UISystem
