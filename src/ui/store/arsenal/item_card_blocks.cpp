#include "ui/store/arsenal/item_card_blocks.h"

#include <algorithm>

#include "foundation/util/format.h"
#include "gameplay/looks/visual_configs.h"
#include "model/entities/item_templates.h"
#include "ui/kit/movement.h"
#include "ui/kit/pieces.h"
#include "ui/store/arsenal/item_card_data.h"
#include "ui/store/arsenal/item_tones.h"

using namespace Kit;
using Shared::Messages::Entities::EquipLevelParam;
using Shared::Messages::Entities::Templates::IUpgradeableEntityTemplate;

namespace UISystem {

namespace {

constexpr float Drawn = 62;    // side of the level's plate

PlateStyle LevelStyle(const Tone& tone, float side) {
    Tone paper = tone;
    paper.Top = Color::White();
    paper.Middle = paper.Bottom = Color::FromHex(0xdde5f7);
    Relief relief = MarkRelief;
    relief.Rounding = side * 0.35f;
    return Raised(paper, relief);
}

}    // namespace

Ref<ItemCardLevelBlock> ItemCardLevelBlock::Add(SceneObject& face, Box box, float scale) {
    SceneObject& area = AddArea(face, box, "Level");
    const Ref<ItemCardLevelBlock> block = area.Add<ItemCardLevelBlock>();
    const float side = Drawn * scale, middle = box.Height / 2, height = 44 * scale;
    block->_beginner = AddText(area, {8, 0, box.Width - 16, box.Height}, "BEGINNER", Letters::Tiny, Grey);
    block->_beginner->SetSize(26 * scale);
    block->_bar = AddBar(area, {48 * scale, middle - height / 2, box.Width - 62 * scale, height}, Gold);
    block->_bar->LblProgressText->SetSize(27 * scale);
    block->_plate = AddPlate(area, {12 * scale, middle - side / 2, side, side}, LevelStyle(Blue, side));
    block->_level = AddText(block->_plate->Host(), {0, 0, side, side}, "", Letters::Label);
    block->_level->SetSize(36 * scale);
    block->_level->SetOutline(0, Color::Clear());
    const float sign = 72 * scale;
    block->_levelUp =
        &AddPlate(area, {box.Width - sign + 10 * scale, middle - sign / 2, sign, sign}, Raised(Green, MarkRelief))
             ->Host();
    AddPicture(*block->_levelUp, {sign * 0.15f, sign * 0.13f, sign * 0.7f, sign * 0.7f}, "UI/Icons/arrow_up");
    block->_levelUp->Add<Hops>();
    return block;
}

Ref<ItemCardLevelBlock> ItemCardLevelBlock::AddNumber(SceneObject& face, Box box) {
    SceneObject& area = AddArea(face, box, "Level");
    const Ref<ItemCardLevelBlock> block = area.Add<ItemCardLevelBlock>();
    block->_level = AddText(area, {0, 0, box.Width, box.Height}, "", Letters::Head);
    block->_level->SetSize(38);
    return block;
}

void ItemCardLevelBlock::ResetBlock() { Host().SetActive(false); }

void ItemCardLevelBlock::Setup(const ItemCardData& item, const Tone& tone) {
    const bool hasLevels = !item.IsBeginnerItem();
    Host().SetActive(item.IsItemOwned && (hasLevels || _beginner));
    _level->SetText(std::to_string(item.CurrentLevel));
    if (!_plate) return _level->SetOutline(4.5f, tone.Outline, 2);

    _beginner->Host().SetActive(!hasLevels);
    _plate->Host().SetActive(hasLevels);
    _plate->SetStyle(LevelStyle(tone, _plate->Area().Width()));
    _level->SetTint(tone.Outline);
    _bar->Host().SetActive(hasLevels);
    _levelUp->SetActive(item.HasCardsToUpgrade());
    ShowCards(*_bar, item);
}

void ShowCards(UIProgressBarView& bar, const ItemCardData& item) {
    const Ref<Engine::Plate> fill = bar.Img.Lock().As<Engine::Plate>();
    const std::string& path = item.HasCardsToUpgrade()
                                  ? Game::LocalConfigHolder::Default()->VisualItemsConfig->UpgradeProgressFillPath
                                  : LooksOf(item).ProgressFillPath;
    fill->SetStyle(Fill(ToneAt(path), fill->Area().Height()));
    bar.SetProgressTitle(item.IsMaxLevel() ? Format("{0}/MAX", item.CardCount)
                                           : Format("{0}/{1}", item.CardCount, item.CardToUpgrade));
    const bool isFull = item.IsMaxLevel() || item.CardToUpgrade == 0;
    bar.SetProgress(isFull ? 1 : std::min(1.0f, float(item.CardCount) / float(item.CardToUpgrade)));
}

void ItemCardLevelBlock::ShowUpdateFX() {
    if (!_plate) return;
    constexpr float Most = 1.35f, HalfSeconds = 0.15f;
    const auto jump = Engine::TweenScale(_plate->Host(), {Most, Most, 1}, HalfSeconds);
    jump->Times = 2;
    jump->Swings = true;
    jump->Play();
}

Ref<ItemCardStatBlock> ItemCardStatBlock::Add(SceneObject& face, Box box, float scale) {
    constexpr int Slots = 3;
    SceneObject& area = AddArea(face, box, "Stats");
    const Ref<ItemCardStatBlock> block = area.Add<ItemCardStatBlock>();
    block->_side = 48 * scale;
    block->_label = AddText(area, {6, 0, box.Width - 12, box.Height}, "", Letters::Tiny);
    block->_label->SetSize(26 * scale);
    for (int i = 0; i < Slots; ++i)
        block->_icons.push_back(AddPicture(area, {0, 0, block->_side, block->_side}, "UI/Stats/speed"));
    return block;
}

void ItemCardStatBlock::ResetBlock() {
    Host().SetActive(false);
    _label->SetText("");
    for (const auto& icon : _icons) icon->Host().SetActive(false);
}

void ItemCardStatBlock::Setup(const ItemCardData& item, const Tone& tone) {
    _label->SetText(item.StatLabel);
    _label->SetOutline(_side / 14, tone.Outline, _side / 48);
    for (const auto& icon : _icons) icon->Host().SetActive(false);
    const bool isGear = item.Template && item.Template->Type < EntityType::Ball;
    if (isGear) SetupStatIcons(item);
    Host().SetActive(isGear || !item.StatLabel.empty());
}

/// Its strongest stats at the top level.
void ItemCardStatBlock::SetupStatIcons(const ItemCardData& item) {
    const auto levels = item.Template.As<IUpgradeableEntityTemplate>();
    const auto top = levels ? levels->GetLevelParam(item.MaxLevel).As<EquipLevelParam>() : nullptr;
    if (!top) return;
    using enum PlayerStatTypes;
    std::vector<std::pair<PlayerStatTypes, std::int32_t>> stats = {{Accuracy, top->Accuracy},
                                                                   {Speed, top->Speed},
                                                                   {Loft, top->Loft},
                                                                   {Stamina, top->Stamina},
                                                                   {Concentration, top->Concentration}};
    std::erase_if(stats, [](const auto& stat) { return stat.second <= 0; });
    std::ranges::stable_sort(stats, [](const auto& a, const auto& b) { return a.second > b.second; });
    const std::size_t count = std::min(stats.size(), _icons.size());
    const float step = _side * 1.15f, width = Rectangle::On(Host())->Width();
    float left = (width - step * float(count) + step - _side) / 2;
    for (std::size_t i = 0; i < count; ++i, left += step) {
        _icons[i]->SetSource(Game::LocalConfigHolder::Default()->VisualItemsConfig->GetStatSetup(stats[i].first));
        _icons[i]->Area().SetAnchoredPosition({left, 0});
        _icons[i]->Host().SetActive(true);
    }
}

}    // namespace UISystem
