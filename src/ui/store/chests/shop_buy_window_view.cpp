#include "ui/store/chests/shop_buy_window_view.h"

#include "common/services.h"
#include "common/vocabulary.h"
#include "engine/scene/catalogue.h"
#include "engine/ui/layout.h"
#include "foundation/util/format.h"
#include "foundation/util/ui_utils.h"
#include "model/entities/chest_templates.h"
#include "model/entities/item_templates.h"
#include "network/data/entity_templates_holder.h"
#include "player/player_data.h"
#include "ui/framework/windows/window_registry.h"
#include "ui/kit/movement.h"
#include "ui/kit/window.h"
#include "ui/store/chests/shop_buy_window.h"

using namespace Kit;
using Client::EntityTemplatesHolder;
using Shared::Messages::Entities::EntityRarity;
using namespace Shared::Messages::Entities::Templates;

namespace UISystem {

void ShopBuyWindowView::LayOut(SceneObject& root) {
    const Kit::Window window = AddWindow(root, {60, 270, 960, 1400}, StoreKind, " ");
    SceneObject& panel = window.Panel->Host();
    _panel = window.Panel;
    LblTitle = window.Title;
    BtnClose = window.BtnClose;

    constexpr Box Stage{40, 114, 880, 690};
    _stage = AddPlate(panel, Stage, {});
    SceneObject& stage = _stage->Host();
    SceneObject& clip = AddRoundClip(stage, {0, 0, Stage.Width, Stage.Height}, 36);
    _rays = AddRays(clip, {-360, -440, 1600, 1600}, Gold.Middle);
    _glow = AddGlow(clip, {-60, -150, 1000, 1000}, Orange.Middle);
    AddFloorShadow(stage, {150, 524, 580, 80});
    ImgItem = AddPicture(stage, {190, 50, 500, 520}, "UI/Icons/chest");
    ComeIn(ImgItem->Host(), Way::PopsUp, 0.2f);
    LblSubtitle = AddText(stage, {20, 604, 840, 70}, "", Letters::Head);
    LblSubtitle->SetTint(WarmLetters);
    Stats = ChestStats::Add(panel, {40, 840, 880, 236});
    LblCount = AddText(panel, {40, 880, 880, 150}, "", Letters::Huge);
    LblCount->SetTint(WarmLetters);
    BtnBuy = AddPlayButton(panel, {230, 1154, 500, 164}, Gold, "", "UI/Icons/gold");
    BtnBuy->Caption->SetSize(92);
    LayOutUnlocking(panel);
    SetPurpose(Purpose::Buy);
}

void ShopBuyWindowView::Dress(const WindowKind& kind, Color edge, Color rays, Color glow) {
    _panel->SetStyle(Framed(kind.Panel, 48, 5, 12));
    DressRibbon(*LblTitle, kind.Ribbon);
    PlateStyle stage = Flat(36, Color::FromHex(0x35136e), Color::FromHex(0x1a0a42));
    stage.Behind = {{edge, 0, 0, 5}};
    _stage->SetStyle(stage);
    _rays->SetTint(rays.WithAlpha(0.6f));
    _glow->SetTint(glow);
}

/// What does not apply is hidden, and the rest closes up in the middle.
void ShopBuyWindowView::LayOutUnlocking(SceneObject& panel) {
    SceneObject& area = AddArea(panel, {40, 1090, 880, 490}, "Unlocking");
    ObjUnlockPanel = &area;
    area.Add<Stack>([](Stack& column) {
        column.Spacing = 66;
        column.StretchesAcross = false;
    });
    const auto place = [](SceneObject& part, Vector2 size) { part.Add<LayoutElement>()->Wanted = size; };
    constexpr Vector2 Time{360, 92}, Large{780, 150}, Small{540, 112};
    SceneObject& time = AddArea(area, {0, 0, Time.X, Time.Y}, "Time");
    place(time, Time);
    SceneObject& clock = AddPicture(time, {0, 0, 92, 92}, "UI/Icons/clock")->Host();
    SceneObject& running = AddPicture(time, {0, 0, 92, 92}, "UI/Icons/clock")->Host();
    running.Add<Breathes>();
    ObjClock = &clock;
    ObjRunning = &running;
    LblUnlockTime = AddLeftText(time, {108, 0, 330, 92}, "", Letters::Title);
    LblUnlockTime->SetSize(68);
    BtnStartUnlocking = AddPlayButton(area, {0, 0, Large.X, Large.Y}, Green, "START UNLOCKING");
    BtnAlreadyInProgress = AddButton(area, {0, 0, Large.X, Large.Y}, Grey, "UNLOCKING ANOTHER");
    BtnWatchAd = AddPlayButton(area, {0, 0, Large.X, Large.Y}, Violet, "WATCH", "UI/Ads/PTN_ad");
    for (const auto& button : {BtnStartUnlocking, BtnAlreadyInProgress, BtnWatchAd}) {
        button->Caption->SetSize(66);
        place(button->Host(), Large);
    }
    const Ref<FaceButton> open = AddButton(area, {0, 0, Small.X, Small.Y}, Gold, "");
    SceneObject& words = AddRow(open->Face->Host(), {14, 0, Small.X - 28, Small.Y - 8}, 10);
    AddText(words, {0, 0, 280, Small.Y - 8}, "OPEN NOW", Letters::Head, Gold);
    AddRowPicture(words, "UI/Icons/gold", 64);
    LblOpenPrice = AddText(words, {0, 0, 120, Small.Y - 8}, "", Letters::Head, Gold);
    LblOpenPrice->SetSize(51);
    open->SetPaying();
    BtnOpenNow = open;
    place(open->Host(), Small);
}

void ShopBuyWindowView::SetPurpose(Purpose purpose) {
    constexpr float Heights[] = {1400, 1136, 1620}, Middle = 970;
    const float height = Heights[int(purpose)];
    _panel->Area().SetAnchoredPosition({_panel->Area().AnchoredPosition().X, height / 2 - Middle});
    _panel->Area().SetSizeDelta({_panel->Area().Width(), height});
    BtnBuy->Host().SetActive(purpose == Purpose::Buy);
    ObjUnlockPanel->SetActive(purpose == Purpose::Unlock);
    if (purpose == Purpose::Unlock) return Dress(PersonalKind, Plum.Edge, Blue.Middle, Blue.Middle);    // his own
    Dress(StoreKind, Gold.Middle, Gold.Middle, Orange.Middle);
}

void ShopBuyWindowView::ShowLook(const Text& title, const std::string& icon, const std::string& count) {
    LblTitle->SetText(UIUtils::GetUpperString(title.OrEmpty()));
    ImgItem->SetSource(Engine::Catalogue::Load<Sprite>(icon));
    LblCount->SetText(count);
}

void ShopBuyWindowView::ShowItem(const Client::Services& services, const Ref<BaseEntityTemplate>& itemTemplate,
                                 std::int32_t count, std::int32_t roomId) {
    const EntityTemplatesHolder& templates = *services.Templates;
    const auto pack = itemTemplate.As<IRandomRarityPack>();
    const bool isChest = itemTemplate.As<ChestTemplate>() || itemTemplate.As<ChestGroupTemplate>();
    Stats->Host().SetActive(isChest || pack);
    LblCount->Host().SetActive(!isChest && !pack);
    LblSubtitle->SetText(isChest && roomId >= 1 ? Format(Game::Vocabulary::CHEST_SUBTITLE_FORMAT, roomId) : "");
    const std::string amount = UIUtils::KiloFormatWithoutSpace(float(count));
    if (isChest) {
        const std::int32_t room = itemTemplate.As<ChestTemplate>() ? roomId : services.Player->LastUnlockerRoomId.Get();
        const auto chest =
            templates.GetCastedTemplateById<ChestTemplate>(templates.GetChestFromGroup(itemTemplate->Id, room));
        const auto look = chest ? templates.GetVisualChestData(chest->Id) : nullptr;
        if (!look) return ShowLook(itemTemplate->Name, "", "");
        ShowLook(look->Name, EntityTemplatesHolder::GetPathToChestIcon(look->Icon), "");
        Stats->Setup(chest->GetTotalCardCount(), look->NewCardDropChance,
                     chest->GetCardsCountByRarity(EntityRarity::Rare), chest->GetCardsCountByRarity(EntityRarity::Epic),
                     look->NewCardChanceDisplay);
    } else if (pack) {
        ShowLook("Card Pack", EntityTemplatesHolder::GetPathToCardPackIcon(pack->Rarity), "");
        Stats->Setup(pack->GetTotalCardCount(), pack->RarityChances.IsBlank() ? 0 : pack->GetNewCardChance(),
                     pack->GetCardsCountByRarity(EntityRarity::Rare), pack->GetCardsCountByRarity(EntityRarity::Epic),
                     false);
    } else if (itemTemplate.As<SilverPackTemplate>() || itemTemplate.As<GoldPackTemplate>()) {
        ShowLook(itemTemplate->Name, EntityTemplatesHolder::GetPathToCurrencyIcon(itemTemplate->Icon), amount);
    } else if (const auto ball = templates.GetVisualBallData(itemTemplate->Id)) {
        ShowLook(ball->name, EntityTemplatesHolder::GetPathToBallIcon(ball->icon), amount);
    } else if (const auto gear = templates.GetVisualEquipData(itemTemplate->Id)) {
        ShowLook(gear->name, EntityTemplatesHolder::GetPathToEquipIcon(gear->icon), amount);
    } else {
        ShowLook("", "", "");
    }
}

namespace {
const RegisterWindow<ShopBuyWindowController, ShopBuyWindowView> window;
}

}    // namespace UISystem
