#include "match_flow/windows/room_view.h"

#include <algorithm>

#include "engine/math/whole.h"
#include "foundation/config/project_configuration.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "match_flow/windows/pin_layout_cell.h"
#include "model/configs/match/pin_layouts.h"
#include "model/configs/match/rooms_config.h"
#include "network/data/config_system.h"
#include "player/player_data.h"
#include "ui/framework/windows/tooltips.h"
#include "ui/kit/controls.h"

using namespace Kit;
using Shared::Messages::Configs::RoomGame;

namespace UISystem {
namespace {

constexpr Vector2 PageSize{860, 1560};
constexpr Box TitleBox{210, -64, 440, 120};
constexpr Color Won = Color::FromHex(0x8dff6a), Lost = Color::FromHex(0xff9a9a);

}    // namespace

void RoomView::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSize({780, 1700});    // less than the page: the next rooms look in
    const Ref<Rectangle> middle = Rectangle::Create("Page", &root);
    middle->Place({0.5f, 0.5f}, {0, -40}, PageSize);
    SceneObject& page = middle->Host();
    _page = &page;
    _panel = AddPanel(page, {0, 0, PageSize.X, PageSize.Y}, Sunset);
    _header = &AddRoundClip(page, {30, 30, 800, 450}, 36);
    LblTitle = AddRibbon(page, TitleBox, Blue, "");
    _prizeLight = &AddGlow(page, {80, 330, 700, 420}, Gold.Middle, 0.8f)->Host();
    AddPicture(page, {130, 436, 220, 210}, "Items/Currency/ICN_coins_silver_6");
    LblPrize = AddText(page, {360, 446, 380, 190}, "", Letters::Huge, Plum);
    LblPrize->SetSize(150);
    LblPrize->SetTint(WarmLetters);
    LayOutFacts(page);
    LayOutButtons(page);
}

void RoomView::LayOutFacts(SceneObject& page) {
    AddWell(page, {30, 672, 390, 120});
    AddPicture(page, {46, 690, 84, 84}, "UI/Icons/trophy");
    LblWinRating = AddText(page, {134, 690, 136, 84}, "", Letters::Title, Plum);
    LblWinRating->SetTint(Won);
    LblLoseRating = AddText(page, {270, 690, 136, 84}, "", Letters::Title, Plum);
    LblLoseRating->SetTint(Lost);
    AddWell(page, {440, 672, 390, 120});
    AddPicture(page, {460, 690, 84, 84}, "UI/Icons/heart");
    LblAudience = AddText(page, {550, 690, 180, 84}, "", Letters::Title, Plum);
    _audienceHelp = AddHelp(page, {778, 732}, "audience");

    AddWell(page, {30, 812, 390, 100});
    AddPicture(page, {52, 826, 72, 72}, "UI/Stats/accuracy");
    AddLeftText(page, {140, 822, 180, 34}, "CONTROL", Letters::Tiny, Plum)->SetTint(SoftLetters);
    LblControl = AddLeftText(page, {140, 854, 180, 50}, "", Letters::Head, Plum);
    AddHelp(page, {368, 862}, "control")->Description =
        "The higher the level, the faster the arrow swings when you aim";
    AddWell(page, {30, 924, 390, 100});
    AddPicture(page, {52, 938, 72, 72}, "UI/Icons/pin");
    AddLeftText(page, {140, 934, 180, 34}, "PINS", Letters::Tiny, Plum)->SetTint(SoftLetters);
    LblPins = AddLeftText(page, {140, 966, 180, 50}, "", Letters::Head, Plum);
    AddHelp(page, {368, 974}, "pins")->Description = "The higher the level, the more ways there are to set up the pins";
    _layouts = &AddArea(page, {440, 812, 390, 212}, "Layouts");
}

Ref<TooltipButton> RoomView::AddHelp(SceneObject& page, Vector2 middle, const char* subject) {
    const Ref<TooltipButton> help = Kit::AddHelp(page, middle);
    help->OnTooltipClick = Bind(this, [this, subject] { OnExplained.Raise(_roomId, subject); });
    return help;
}

/// The great button pays the way in, or tells at which rating the door opens.
void RoomView::LayOutButtons(SceneObject& page) {
    AddGlow(page, {0, 1000, 860, 380}, Green.Middle, 0.4f);
    const Ref<FaceButton> play = AddPlayButton(page, {70, 1084, 720, 196}, Green, "");
    SceneObject& pay = AddLayer(play->Face->Host(), "Pay");
    AddText(pay, {50, 22, 370, 140}, "PLAY", Letters::Huge, Green);
    AddPlate(pay, {426, 50, 250, 92}, Flat(46, Green.Outline.WithAlpha(0.6f), Green.Outline.WithAlpha(0.6f)));
    AddPicture(pay, {436, 60, 72, 72}, "UI/Icons/silver");
    LblBet = AddText(pay, {508, 50, 160, 92}, "", Letters::Title, Green);
    SceneObject& locked = AddLayer(play->Face->Host(), "Locked");
    AddPicture(locked, {120, 34, 116, 116}, "UI/Icons/lock");
    AddPicture(locked, {256, 40, 104, 104}, "UI/Icons/trophy");
    LblEnterRating = AddText(locked, {366, 22, 240, 140}, "", Letters::Huge, Grey);
    _payDoor = &pay;
    _ratingDoor = &locked;
    BtnPlay = play;

    const Ref<FaceButton> practice = AddButton(page, {190, 1360, 480, 120}, Blue, "PRACTICE");
    _newPractice = &AddDot(practice->Face->Host(), {474, 6});
    BtnPractice = practice;
    LblPracticeHint = AddText(page, {190, 1496, 480, 44}, "OPENS WITH TOUR 2", Letters::Tiny, Plum);
    LblPracticeHint->SetTint(SoftLetters);
    BtnDebugPractice = AddButton(page, {690, 1388, 140, 64}, Grey, "TEST");
    play->Command().OnClick().Attach(Bind<&RoomView::Play>(this));
    practice->Command().OnClick().Attach(Bind<&RoomView::Practise>(this));
    BtnDebugPractice->Command().OnClick().Attach(Bind<&RoomView::PractiseForTesting>(this));
}

void RoomView::Setup(const RoomGame& room, const Client::PlayerData& player, bool isAnyPracticeViewed) {
    _roomId = room.RoomId;
    const auto& unlocked = player.UnlockedRooms.Value().OrEmpty();
    const bool isOpen = std::ranges::find(unlocked, room.RoomId) != unlocked.end();
    ShowHall(isOpen);
    _prizeLight->SetActive(isOpen);
    LblTitle->Host().Parent()->Parent()->DestroyNow();
    LblTitle = AddRibbon(*_page, TitleBox, isOpen ? Blue : Grey, Format("Tour {0}", room.RoomId));
    LblPrize->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(room.WinSilver)));
    LblWinRating->SetText(Format("+{0}", room.WinRating));
    LblLoseRating->SetText(Format("-{0}", room.LooseRating));
    LblControl->SetText(Format("LVL{0}", room.RoomId));
    LblPins->SetText(Format("LVL{0}", room.RoomId));
    ShowAudience(room, player.PlayerItemStats.Charisma.Value());
    ShowDoors(room, isOpen, player.LastUnlockerRoomId.Value() >= 2, isAnyPracticeViewed);
    ShowPinLayouts(room);
}

/// Each hall has its own colour and picture.
void RoomView::ShowHall(bool isOpen) {
    const auto old = _header->Children();
    for (const auto& art : old) art->DestroyNow();
    const VisualRoomData* hall = Game::LocalConfigHolder::Default()->VisualRoomsConfig->GetRoomData(_roomId);
    _panel->SetStyle(Framed(isOpen && hall ? DeepTone(hall->Color) : Night, 48, 5, 12));
    if (!hall || !hall->HeaderAsset) return;
    const Ref<SceneObject> art = hall->HeaderAsset->Create(_header.Get());
    Rectangle::On(*art)->Stretch(0, 0, 0, 0);
    for (const Ref<Image>& picture : art->FindAllBelow<Image>()) picture->SetGrey(isOpen ? 0 : 1);
}

void RoomView::ShowAudience(const RoomGame& room, float charisma) {
    const auto extra = ToWhole<std::int32_t>(charisma * static_cast<float>(room.Audience) / 100);
    LblAudience->SetText(std::to_string(room.Audience + extra));
    LblAudience->SetTint(extra != 0 ? Won : Color::White());
    std::string words = "Potential Followers you get in a match";
    if (extra != 0) words += Format(" <color=#00FF00FF>incl. extra {0}</color> by Charisma", extra);
    _audienceHelp->Description = words;
}

/// Practice opens with the second room, in every room that is open then.
void RoomView::ShowDoors(const RoomGame& room, bool isOpen, bool hasSecondRoom, bool isAnyPracticeViewed) {
    LblBet->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(room.BuyInSilver)));
    LblEnterRating->SetText(std::to_string(room.EnterRating));
    _payDoor->SetActive(isOpen);
    _ratingDoor->SetActive(!isOpen);
    BtnPlay->SetEnable(isOpen);
    BtnPractice->SetEnable(isOpen && hasSecondRoom);
    LblPracticeHint->Host().SetActive(isOpen && !hasSecondRoom);
    _newPractice->SetActive(isOpen && hasSecondRoom && !isAnyPracticeViewed);
    BtnDebugPractice->Host().SetActive(ProjectConfiguration::Instance().UserDebugUIEnable);
}

void RoomView::ShowPinLayouts(const RoomGame& room) {
    constexpr float Gap = 16;
    const auto old = _layouts->Children();
    for (const auto& layout : old) layout->DestroyNow();
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PinLayoutConfig>();
    const auto count = static_cast<float>(std::max<std::size_t>(room.PinLayouts.OrEmpty().size(), 1));
    const float width = (390 - Gap * (count - 1)) / count;
    float left = 0;
    for (const auto& layout : room.PinLayouts.OrEmpty()) {
        SceneObject& well = AddWell(*_layouts, {left, 0, width, 212})->Host();
        PinLayoutCell::Add(well, std::min(width, 187.0f) * 0.118f)->SetupPattern(layout->LayoutID, config);
        left += width + Gap;
    }
}

void RoomView::UpdatePageProgress(float progress) {
    _page->SetLocalScale(Vector3::One() * (1 - 0.2f * std::min(std::abs(progress), 1.0f)));
}

}    // namespace UISystem
