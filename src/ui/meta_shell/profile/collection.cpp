#include "ui/meta_shell/profile/collection.h"

#include "foundation/util/format.h"
#include "network/data/entity_templates_holder.h"

using namespace Kit;

namespace UISystem {

namespace {
constexpr float Left = 36, Inner = 948;
}    // namespace

Ref<ProfileMenuContentCollection> ProfileMenuContentCollection::Add(SceneObject& panel) {
    SceneObject& page = AddLayer(panel, "Collection");
    const Ref<ProfileMenuContentCollection> block = page.Add<ProfileMenuContentCollection>();
    SceneObject& all = AddCard(page, {Left, 676, Inner, 236}, Gold)->Host();
    AddRays(AddRoundClip(all, {0, 0, Inner, 236}, 32), {-180, -300, 800, 800}, Cream.Middle, 0.6f);
    AddPicture(all, {70, -14, 256, 256}, "Items/Chests/ItmIcons/shop_big_chest");
    block->LblCollection.push_back(AddLeftText(all, {380, 42, 540, 100}, "", Letters::Title, Gold));
    block->LblCollection.back()->SetSize(76);
    AddLeftText(all, {384, 146, 540, 56}, "COLLECTED ITEMS", Letters::Head, Gold);
    const struct {
        const char *Name, *Picture;
        const Tone& Rarity;
    } rows[] = {{"COMMON", "power_1", Blue}, {"RARE", "power_2", Orange}, {"EPIC", "trajectory_8", Violet}};
    float top = 960;
    for (const auto& row : rows) {
        block->_rows.push_back(AddPlate(page, {Left, top, Inner, 188}, Row(Plum)));
        SceneObject& card = block->_rows.back()->Host();
        AddItem(card, {24, 20, 148, 140}, row.Rarity, std::string("Items/Balls/ItmIcons/") + row.Picture, "");
        AddLeftText(card, {208, 24, 360, 64}, row.Name, Letters::Head);
        block->LblCollection.push_back(AddText(card, {620, 22, 292, 68}, "", Letters::Title));
        block->LblCollection.back()->SetAlign(Engine::TextAlign::Right);
        block->LblCollection.back()->SetTint(WarmLetters);
        block->BarCollection.push_back(AddBar(card, {208, 104, 704, 48}, row.Rarity));
        top += 224;
    }
    return block;
}

void ProfileMenuContentCollection::Setup(bool isOwn, const PlayerProfileData& shown,
                                         const Ref<Client::EntityTemplatesHolder>& templates) {
    for (const auto& row : _rows) row->SetStyle(Row(isOwn ? Plum : Forest));
    const auto& stats = *shown.PlayerStats;
    const std::uint64_t totals[] = {templates ? templates->TotalCommonItems : 0,
                                    templates ? templates->TotalRareItems : 0,
                                    templates ? templates->TotalEpicItems : 0};
    const std::uint64_t earned[] = {stats.EarnedCommonItems, stats.EarnedRareItems, stats.EarnedEpicItems};
    LblCollection[0]->SetText(
        Format("{0} / {1}", earned[0] + earned[1] + earned[2], totals[0] + totals[1] + totals[2]));
    for (int i = 0; i < 3; ++i) {
        LblCollection[i + 1]->SetText(Format("{0} / {1}", earned[i], totals[i]));
        BarCollection[i]->SetProgress(totals[i] > 0 ? float(earned[i]) / float(totals[i]) : 0);
    }
}

}    // namespace UISystem
