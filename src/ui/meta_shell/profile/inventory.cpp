#include "ui/meta_shell/profile/inventory.h"

#include "foundation/util/ui_utils.h"
#include "network/data/entity_templates_holder.h"
#include "ui/store/arsenal/item_card.h"

using namespace Kit;
using Shared::Messages::Entities::EntityType;

namespace UISystem {

namespace {
constexpr float Left = 36, Inner = 948;
}    // namespace

Ref<ProfileMenuContentInventory> ProfileMenuContentInventory::Add(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Inventory");
    const Ref<ProfileMenuContentInventory> block = page.Add<ProfileMenuContentInventory>();
    SceneObject& rate = AddPlate(page, {Left, 668, Inner, 120}, Well(32))->Host();
    AddPicture(rate, {14, 12, 96, 96}, "UI/Icons/bolt");
    AddLeftText(rate, {130, 0, 500, 120}, "EQUIP RATE", Letters::Head);
    block->LblEquipRate = AddText(rate, {620, 0, 292, 120}, "", Letters::Title);
    block->LblEquipRate->SetAlign(Engine::TextAlign::Right);
    block->LblEquipRate->SetTint(WarmLetters);
    for (const auto& [top, name] : {std::pair{812.0f, "BALLS"}, {1256.0f, "GEAR"}}) {
        AddWell(page, {20, top, 980, 424});
        AddLeftText(page, {44, top + 12, 400, 52}, name, Letters::Head);
    }
    block->ObjItems = &AddLayer(page, "Items");
    return block;
}

void ProfileMenuContentInventory::Setup(const PlayerProfileData& shown,
                                        const Ref<Client::EntityTemplatesHolder>& templates) {
    _templates = templates;
    LblEquipRate->SetText(std::to_string(shown.EquipRate));
    for (const Ref<SceneObject>& item : std::vector(ObjItems->Children())) item->DestroyNow();
    ShowItems(shown.Balls, 884);
    ShowItems(shown.Gears, 1328);
}

/// Six cards in two rows; a player who has up to three sees them large.
void ProfileMenuContentInventory::ShowItems(const std::vector<PlayerProfileData::ItemInfo>& items, float top) {
    constexpr std::size_t Most = 6, InRow = 3;
    const float height = items.size() > InRow ? 158 : 330;
    for (std::size_t i = 0; i < std::min(items.size(), Most); ++i)
        ShowItem(items[i], {44 + 318 * float(i % InRow), top + 182 * float(i / InRow), 296, height});
}

void ProfileMenuContentInventory::ShowItem(const PlayerProfileData::ItemInfo& item, Box box) {
    const auto itemTemplate = _templates ? _templates->GetTemplateById(item.TemplateID) : nullptr;
    if (!itemTemplate) return;
    const auto ball = _templates->GetVisualBallData(item.TemplateID);
    const auto gear = _templates->GetVisualEquipData(item.TemplateID);
    const Text icon = ball ? ball->icon : gear ? gear->icon : item.TemplateID;
    const Text name = ball ? ball->name : gear ? gear->name : itemTemplate->Name;
    const ItemCardData data(itemTemplate, nullptr);
    const Tone& tone = ToneOf(data);
    SceneObject& card = AddCard(*ObjItems, box, tone)->Host();

    const bool isLarge = box.Height > 200;
    const float side = isLarge ? 200 : 134, textLeft = isLarge ? 12 : 138;
    if (itemTemplate->Rarity == EntityRarity::Epic) {
        constexpr float Reach = 260;
        SceneObject& clip = AddRoundClip(card, Box{0, 0, box.Width, box.Height}.Shrunk(4), 28);
        const Vector2 middle{(isLarge ? 48.0f : 2) + side / 2 - 4, 6 + side / 2};
        AddRays(clip, {middle.X - Reach, middle.Y - Reach, 2 * Reach, 2 * Reach}, Cream.Middle, 0.5f);
    }
    const std::string folder = itemTemplate->Type == EntityType::Ball ? "Items/Balls/" : "Items/Equip/";
    AddPicture(card, {isLarge ? 48.0f : 2, 10, side, side}, folder + "ItmIcons/" + icon.OrEmpty());
    const auto title = AddText(card, {textLeft, isLarge ? 196.0f : 10, box.Width - textLeft - 10, 76},
                               UIUtils::GetStringWithUpperLetter(name).OrEmpty(), Letters::Tiny, tone);
    title->SetSize(isLarge ? 34 : 29);
    const bool isBeginner = data.IsBeginnerItem();
    const float width = isBeginner ? 140 : 66;
    AddTag(card, {isLarge ? (box.Width - width) / 2 : 138 + (148 - width) / 2, box.Height - 62, width, 46},
           isBeginner ? Grey : Gold, isBeginner ? "BEGINNER" : std::to_string(item.Level));
}

}    // namespace UISystem
