#include "match_flow/windows/room_view.h"

#include <algorithm>

#include "core_loop/player/player_data.h"
#include "engine/math/whole.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "gameplay/physics/pin_layout_helper.h"
#include "match_rules/records/constants.h"
#include "model/configs/match/pin_layouts.h"
#include "model/configs/match/rooms_config.h"
#include "network/data/config_system.h"

using namespace Kit;
using Shared::Messages::Configs::RoomGame;

namespace UISystem {
namespace {

constexpr Vector2 PageSize{860, 1560};
constexpr Color Won = Color::FromHex(0x8dff6a), Lost = Color::FromHex(0xff9a9a);

/// Moves the area of the dots so that they stand in the middle of the well together; their anchors are their places.
void Centre(Rectangle& area, const std::vector<Ref<SceneObject>>& dots) {
    Vector2 least = Vector2::One(), most;
    for (const auto& dot : dots) {
        const Vector2 place = Rectangle::On(*dot)->AnchorMin();
        least = {std::min(least.X, place.X), std::min(least.Y, place.Y)};
        most = {std::max(most.X, place.X), std::max(most.Y, place.Y)};
    }
    area.SetAnchoredPosition((Vector2::One() - least - most) * 0.5f * area.Size());
}

}    // namespace

void RoomView::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSize({900, 1700});
    const Ref<Rectangle> middle = Rectangle::Create("Page", &root);
    middle->Place({0.5f, 0.5f}, {0, -40}, PageSize);
    SceneObject& page = middle->Host();
    _page = &page;
    AddPanel(page, {0, 0, PageSize.X, PageSize.Y}, Sunset);
    _art = AddPicture(AddRoundClip(page, {30, 30, 800, 450}, 36), {0, 0, 800, 450}, "UI/Rooms/room_1");
    LblTitle = AddRibbon(page, {210, -64, 440, 120}, Blue, "");
    AddGlow(page, {80, 330, 700, 420}, Gold.Middle, 0.8f);
    AddPicture(page, {130, 436, 220, 210}, "Items/Currency/ICN_coins_silver_6");
    LblPrize = AddText(page, {360, 446, 380, 190}, "", Letters::Huge, Plum);
    LblPrize->SetSize(150);
    LblPrize->SetTint(WarmLetters);
    LayOutFacts(page);

    AddGlow(page, {0, 1000, 860, 380}, Green.Middle, 0.4f);
    const Ref<FaceButton> play = AddPlayButton(page, {70, 1084, 720, 196}, Green, "");
    SceneObject& face = play->Face->Host();
    AddText(face, {50, 22, 370, 140}, "PLAY", Letters::Huge, Green);
    AddPlate(face, {426, 50, 250, 92}, Flat(46, Green.Outline.WithAlpha(0.6f), Green.Outline.WithAlpha(0.6f)));
    _betSign = AddPicture(face, {436, 60, 72, 72}, "UI/Icons/silver");
    LblBet = AddText(face, {508, 50, 160, 92}, "", Letters::Title, Green);
    BtnPlay = play;
    BtnPractice = AddButton(page, {190, 1390, 480, 120}, Blue, "PRACTICE");
    play->Command().OnClick().Attach(Bind<&RoomView::Play>(this));
    BtnPractice->Command().OnClick().Attach(Bind<&RoomView::Practise>(this));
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
    LblAudience = AddText(page, {550, 690, 260, 84}, "", Letters::Title, Plum);

    AddWell(page, {30, 812, 390, 100});
    AddPicture(page, {52, 826, 72, 72}, "UI/Stats/accuracy");
    AddLeftText(page, {140, 822, 260, 34}, "CONTROL", Letters::Tiny, Plum)->SetTint(SoftLetters);
    LblControl = AddLeftText(page, {140, 854, 260, 50}, "", Letters::Head, Plum);
    AddWell(page, {30, 924, 390, 100});
    AddPicture(page, {52, 938, 72, 72}, "UI/Icons/pin");
    AddLeftText(page, {140, 934, 260, 34}, "PINS", Letters::Tiny, Plum)->SetTint(SoftLetters);
    LblPins = AddLeftText(page, {140, 966, 260, 50}, "", Letters::Head, Plum);
    _layouts = &AddArea(page, {440, 812, 390, 212}, "Layouts");
}

void RoomView::Setup(const RoomGame& room, const Client::PlayerData& player) {
    _roomId = room.RoomId;
    const auto& unlocked = player.UnlockedRooms.Value().OrEmpty();
    const bool isOpen = std::ranges::find(unlocked, room.RoomId) != unlocked.end();
    const bool canPractise = isOpen && player.LastUnlockerRoomId.Value() >= 2;
    const float charisma = player.PlayerItemStats.Charisma.Value();
    const auto extra = ToWhole<std::int32_t>(charisma * static_cast<float>(room.Audience) / 100);

    _art->SetSource(PictureAt(Format("UI/Rooms/room_{0}", room.RoomId)));
    _art->SetGrey(isOpen ? 0 : 1);
    LblTitle->SetText(Format("Tour {0}", room.RoomId));
    LblPrize->SetText(UIUtils::KiloFormatWithoutSpace(static_cast<float>(room.WinSilver)));
    LblWinRating->SetText(Format("+{0}", room.WinRating));
    LblLoseRating->SetText(Format("-{0}", room.LooseRating));
    LblAudience->SetText(std::to_string(room.Audience + extra));
    LblAudience->SetTint(extra != 0 ? Won : Color::White());
    LblControl->SetText(Format("LVL{0}", room.RoomId));
    LblPins->SetText(Format("LVL{0}", room.RoomId));
    LblBet->SetText(isOpen ? UIUtils::KiloFormatWithoutSpace(static_cast<float>(room.BuyInSilver))
                           : std::to_string(room.EnterRating));
    _betSign->SetSource(PictureAt(isOpen ? "UI/Icons/silver" : "UI/Icons/trophy"));    // or the rating it asks for
    BtnPlay->SetEnable(isOpen);
    BtnPractice->SetEnable(canPractise);
    ShowPinLayouts(room);
}

void RoomView::ShowPinLayouts(const RoomGame& room) {
    constexpr float Gap = 16, Pin = 21;
    const auto old = _layouts->Children();
    for (const auto& layout : old) layout->DestroyNow();
    const auto config = Client::ConfigLocator::GetTypedConfig<Shared::Messages::Configs::PinLayoutConfig>();
    const auto count = static_cast<float>(std::max<std::size_t>(room.PinLayouts.OrEmpty().size(), 1));
    const float width = (390 - Gap * (count - 1)) / count;
    float left = 0;
    for (const auto& layout : room.PinLayouts.OrEmpty()) {
        const float side = std::min(width, 212.0f) - 24;
        const Ref<Rectangle> area = Rectangle::Create("Pins", &AddWell(*_layouts, {left, 0, width, 212})->Host());
        area->Place({0.5f, 0.5f}, {}, {side, side});
        std::vector<Ref<SceneObject>> dots;
        for (int i = 0; i < Shared::Messages::Constants::PIN_COUNT; ++i)
            dots.push_back(
                &AddPlate(area->Host(), {0, 0, Pin, Pin}, Flat(Pin / 2, Color::White(), Color::White()))->Host());
        Client::PinLayoutHelper::SetupPinPositionsForPinLayout({side, side}, dots, layout->LayoutID, config);
        Centre(*area, dots);
        left += width + Gap;
    }
}

void RoomView::UpdatePageProgress(float progress) {
    _page->SetLocalScale(Vector3::One() * (1 - 0.2f * std::min(std::abs(progress), 1.0f)));
}

}    // namespace UISystem
