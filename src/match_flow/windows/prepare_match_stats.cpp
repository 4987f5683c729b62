#include "match_flow/windows/prepare_match_stats.h"

#include "foundation/util/format.h"
#include "ui/kit/movement.h"

using namespace Kit;

namespace UISystem {

Ref<PrepareMatchStats> PrepareMatchStats::Add(SceneObject& parent, Box box) {
    const Ref<PrepareMatchStats> stats = AddPanel(parent, box, Plum)->Host().Add<PrepareMatchStats>();
    stats->AddLine(0, "UI/Icons/crown", "WIN RATE");
    stats->AddLine(1, "UI/Icons/bolt", "EQUIP RATE");
    stats->AddLine(2, "UI/Stats/charisma", "CHARISMA");
    return stats;
}

void PrepareMatchStats::AddLine(int line, std::string_view picture, std::string_view words) {
    constexpr float AfterCrash = 0.5f, SecondsApart = 0.15f;
    SceneObject& row = AddWell(Host(), {30, 30 + 122 * static_cast<float>(line), 948, 110})->Host();
    ComeIn(row, Way::Follows, AfterCrash + SecondsApart * static_cast<float>(line));
    AddPicture(row, {344, 19, 72, 72}, picture);
    AddLeftText(row, {428, 0, 230, 110}, words, Letters::Label, Plum);
    _player[line] = AddText(row, {10, 0, 270, 110}, "", Letters::Title, Plum);
    _opponent[line] = AddText(row, {668, 0, 270, 110}, "", Letters::Title, Plum);
}

void PrepareMatchStats::Show(int line, const std::string& player, const std::string& opponent, int better) {
    constexpr Color Better = Color::FromHex(0x8dff6a);
    _player[line]->SetText(player);
    _player[line]->SetTint(better > 0 ? Better : Color::White());
    _opponent[line]->SetText(opponent);
    _opponent[line]->SetTint(better < 0 ? Better : Color::White());
}

void PrepareMatchStats::Setup(const Figures& player, const Figures& opponent) {
    const auto compare = [](auto a, auto b) { return a > b ? 1 : a < b ? -1 : 0; };
    const auto percent = [](float share) { return Format("{0}%", static_cast<int>(share * 100)); };
    Show(0, percent(player.WinRate), percent(opponent.WinRate), compare(player.WinRate, opponent.WinRate));
    Show(1, std::to_string(player.EquipRate), std::to_string(opponent.EquipRate),
         compare(player.EquipRate, opponent.EquipRate));
    Show(2, Format("{0:0.00}%", player.Charisma), Format("{0:0.00}%", opponent.Charisma),
         compare(player.Charisma, opponent.Charisma));
}

}    // namespace UISystem
