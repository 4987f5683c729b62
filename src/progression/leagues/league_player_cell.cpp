/*
 * Draws one place of a league table and can be filled again for another. LayOut builds the parts
 * once, and Setup then gives them the texts, pictures and colours of a Content. The zone's strip
 * lies beside the row's content and not in it, so hiding or moving the content leaves the strip
 * where it is. The rank, the chest and the sum can also be changed singly after Setup. Taps on the
 * profile and the chest go out as events with the ids of the last Setup that had a slot.
 */
#include "progression/leagues/league_player_cell.h"

#include "foundation/util/ui_utils.h"
#include "gameplay/looks/visual_configs.h"
#include "match_rules/records/short_player_data.h"
#include "model/progression/leagues.h"
#include "progression/leagues/league_zone.h"
#include "ui/kit/bare_button.h"
#include "ui/kit/face_button.h"
#include "ui/kit/pieces.h"

using namespace Kit;

namespace UISystem {

namespace {

// The row leaves 148 - 8 - 132 = 8 below it, as much as above, so cells that touch have their rows
// 16 apart.
constexpr float Height = 148, RowHeight = 132, RowTop = 8, Margin = 36;
constexpr Tone RowTone = MakeTone(0x2a8f8a, 0x1c6a72, 0x184f60, 0x0b2f3d, 0x082634);

constexpr Relief ChestRelief{28, 4, 8, 4, 20, 26};

constexpr const char* MedalPaths[] = {"Assets/AssetBundles/Textures/UI/League/ICN_medal_gold.png",
                                      "Assets/AssetBundles/Textures/UI/League/ICN_medal_silver.png",
                                      "Assets/AssetBundles/Textures/UI/League/ICN_medal_bronze.png"};
// In the same order as MedalPaths; both are read with the position less one.
constexpr Color MedalColors[] = {Color::FromHex(0xffab1f), Color::FromHex(0xb3bcd3), Color::FromHex(0xb5754a)};

/// A place that keeps its distance from the right edge, however wide the list is.
void KeepToRight(Rectangle& place, float right, float top, Vector2 size) { place.Place({1, 1}, {-right, -top}, size); }

}    // namespace

void LeaguePlayerCell::LayOut(SceneObject& root) {
    Rectangle::On(root)->SetSizeDelta({1080, Height});
    // What is added later lies above: first the rounded end, then the square strip, then the row.
    _zoneEnd = AddPlate(root, {}, {});
    _zone = AddPlate(root, {}, {});
    SceneObject& content = AddArea(root, {}, "Content");
    Rectangle& place = *Rectangle::On(content);
    // Anchored to both ends of the top edge, so the width below is a difference: 72 less than the
    // cell, or 1008 in a cell of 1080. The pivot is in the middle, so the y is that of the row's
    // centre, -8 - 66 = -74.
    place.SetAnchors({0, 1}, {1, 1});
    place.SetPivot({0.5f, 0.5f});
    place.SetSizeDelta({-2 * Margin, RowHeight});
    place.SetAnchoredPosition({0, -RowTop - RowHeight / 2});
    ObjContent = &content;
    LayOutRow(content);
    BtnProfile->Command().OnClick().Attach(Bind<&LeaguePlayerCell::HandleProfile>(this));
    BtnChest->Command().OnClick().Attach(Bind<&LeaguePlayerCell::HandleChest>(this));
}

void LeaguePlayerCell::LayOutRow(SceneObject& content) {
    _row = AddLayer(content, "Row").Add<Engine::Plate>();
    _row->SetHitTarget(true);
    SceneObject& row = _row->Host();
    BtnProfile = AddBareButton(row);
    ShrinkWhenPressed(row, BtnProfile.Lock());

    ImgRankIcon = AddPicture(row, {6, 10, 104, 104}, "");
    _medalDisc = AddPlate(ImgRankIcon->Host(), {28, 46, 46, 46}, {});    // hides the medal's own sign
    LblRank = AddText(row, {4, 0, 104, 128}, "", Letters::Title, Forest);
    constexpr Box avatar{120, 12, 104, 104};
    constexpr float Frame = 8;
    _avatarFrame = AddPlate(row, avatar, {});
    // The frame is 8 wide on each side, which leaves 88 by 88 for the picture.
    SceneObject& clip = AddRoundClip(_avatarFrame->Host(), {Frame, Frame, 104 - 2 * Frame, 104 - 2 * Frame}, 24);
    AddLayer(clip, "Ground").Add<Engine::Image>()->SetTint(Night.Middle);
    ImgAvatar = AddPicture(clip, {0, 0, 104 - 2 * Frame, 104 - 2 * Frame}, "");
    LblName = AddLeftText(row, {}, "", Letters::Head, Forest);
    ShowAsName(*LblName);
    // Seen from the right edge, the purse reaches to 152 + 220 = 372 and its coin 10 further, so a
    // name that ends at 400 keeps 18 clear of it.
    LblName->Area().Stretch(252, 38, 400, 36);    // one line, up to the coin

    _purse = AddPlate(row, {}, {});
    // The chest button takes 16 + 116 = 132 from the right edge, so the purse stands 20 beside it.
    KeepToRight(_purse->Area(), 152, 32, {220, 68});
    AddPicture(_purse->Host(), {-10, 0, 68, 68}, "UI/Icons/silver");
    LblSilver = AddText(_purse->Host(), {62, 0, 136, 64}, "", Letters::Label);
    LblSilver->SetAlign(Engine::TextAlign::Right);
    LblSilver->SetSize(36);
    LblSilver->SetOutline(0, Color::Clear());

    const Ref<FaceButton> chest = AddShortcut(row, {0, 0, 116, 104}, Teal);
    chest->Dress(Teal, ChestRelief);
    _chest = chest;
    KeepToRight(*Rectangle::On(chest->Host()), 16, 12, {116, 104});
    BtnChest = chest;
    ImgChestIcon = AddPicture(chest->Face->Host(), {2, -6, 112, 112}, "");
}

void LeaguePlayerCell::Setup(const Content& content) {
    // An empty place hides its row but still gets its zone, so that the strip has no gap.
    ObjContent->SetActive(bool(content.Slot));
    ShowZone(content);
    if (!content.Slot) return;
    // A slot may lack a profile; id and name are then empty texts, and an avatar that is not found
    // leaves the picture without a source.
    const auto& player = content.Slot->Profile;
    _chestId = content.ChestId;
    PlayerId = player ? player->PlayerId : Text("");
    EarnedSoft = content.Slot->SoftCount;
    LblName->SetText(player ? player->Nick : Text(""));
    const auto* avatar =
        Game::LocalConfigHolder::Default()->VisualPlayerConfig->GetAvatarData(player ? player->Avatar : Text(""));
    ImgAvatar->SetSource(avatar ? avatar->AvatarTexture : nullptr);
    // Has to come before SetupForPosition, which picks the avatar's frame by the _isPlayer stored
    // here.
    DressFor(content.IsPlayer);
    UpdateEarnedSoft(EarnedSoft);
    SetupChestIcon(content.ChestIconPath);
    SetupForPosition(content.Position);
}

void LeaguePlayerCell::DressFor(bool isPlayer) {
    _isPlayer = isPlayer;
    const Tone& tone = isPlayer ? Gold : RowTone;
    // Both looks set the same parts, so a cell that showed the player keeps no gold when it is
    // filled for somebody else.
    _row->SetStyle(Row(tone));
    PlateStyle purse = Flat(34, tone.Outline.WithAlpha(0.66f), tone.Outline.WithAlpha(0.6f));
    purse.Inside = {{Color::Black().WithAlpha(0.27f), 3}};
    _purse->SetStyle(purse);
    _chest->Dress(isPlayer ? Cream : Teal, ChestRelief);
    for (const Handle<Engine::Label>& label : {LblRank, LblName}) label->SetOutline(5, tone.Outline, 2);
}

void LeaguePlayerCell::SetupForPosition(int position) {
    constexpr const Tone* frames[] = {&Gold, &Grey, &Orange};
    // Place 2 gets the silver medal, a rank of size 44 and a grey frame; place 4 gets no medal,
    // size 60 and a blue frame.
    const bool hasMedal = position >= 1 && position <= 3;
    LblRank->SetText(std::to_string(position));
    LblRank->SetSize(hasMedal ? 44 : 60);
    LblRank->Area().SetAnchoredPosition({hasMedal ? 6.0f : 4.0f, hasMedal ? -15.0f : 0.0f});    // on the medal's disc
    ImgRankIcon->Host().SetActive(hasMedal);
    if (hasMedal) {
        ImgRankIcon->SetSource(Engine::Catalogue::Load<Sprite>(MedalPaths[position - 1]));
        _medalDisc->SetStyle(Flat(23, MedalColors[position - 1], MedalColors[position - 1]));
    }
    // The player's violet goes before a medal's colour. The frames are read only with a medal,
    // which keeps the index within 0 to 2.
    _avatarFrame->SetStyle(Raised(_isPlayer ? Violet : hasMedal ? *frames[position - 1] : Blue, {32, 4, 7, 4, 14, 18}));
}

void LeaguePlayerCell::SetupChestIcon(const std::string& chestIconPath) {
    ChestIconPath = chestIconPath;
    // Without a path the whole button goes, and the picture it had is not touched.
    BtnChest->Host().SetActive(!chestIconPath.empty());
    if (!chestIconPath.empty()) ImgChestIcon->SetSource(Engine::Catalogue::Load<Sprite>(chestIconPath));
}

void LeaguePlayerCell::UpdateEarnedSoft(std::int64_t soft) {
    // Negative sums become 0 before the cast, as -1 would turn into the largest unsigned number.
    // Just the label changes here: EarnedSoft keeps the sum from Setup.
    LblSilver->SetText(UIUtils::CurrencyFormat(std::uint64_t(std::max<std::int64_t>(0, soft))));
}

/// The strip runs through; its first and its last place round it off with a piece of their own, which lies below.
void LeaguePlayerCell::ShowZone(const Content& content) {
    const bool hasZone = content.InZone != Zone::None, isEnd = content.IsFirst || content.IsLast;
    _zone->Host().SetActive(hasZone);
    _zoneEnd->Host().SetActive(hasZone && isEnd);
    if (!hasZone) return;
    constexpr float Beyond = 16;    // below the last row
    const Color color = content.InZone == Zone::Promotion ? PromotionColor : DemotionColor;
    // The last place reaches to 148 + 16 = 164, beyond its own cell.
    const float bottom = content.IsLast ? Height + Beyond : Height;
    _zone->SetStyle(Flat(0, color, color));
    _zoneEnd->SetStyle(Flat(ZoneRounding, color, color));
    // The strip covers the square half of an end and leaves the rounded one to the piece below. In
    // the first place it runs from 74 to 148 over a piece from 0 to 148; in the last from 0 to 74
    // over a piece from 0 to 164. A zone of a single place gives 74 to 74, so just the rounded
    // piece is seen.
    PlaceZone(*_zone, content.IsFirst ? Height / 2 : 0, content.IsLast ? Height / 2 : bottom);
    PlaceZone(*_zoneEnd, 0, bottom);
}

}    // namespace UISystem
