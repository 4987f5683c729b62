/*
 * Registers console commands that change the player's stats, the ball's trajectory and the aim
 * parameters while the game runs. Most pair a setter, which limits or converts the typed number,
 * with a getter that turns the current value back into text. The setters write straight into the
 * shared player data, the default GameParameters or a static flag, so a change lasts until
 * something else writes the same value. The aim commands come from a table, so a new one needs
 * only a new row.
 */
#include <algorithm>
#include <limits>

#include "common/game_parameters.h"
#include "devtools/commands/command_context.h"
#include "foundation/util/format.h"
#include "gameplay/turn/extra_effect_helper.h"
#include "match_rules/stats_conversion_helper.h"
#include "network/data/config_system.h"

using Game::ExtraEffectHelper;
using Game::GameParameters;

namespace Console {
namespace {

constexpr std::int32_t MostStat = 100;

// The speed lives in two places: the stat itself and the speed converted from it for the match.
// Without the conversion config only the stat changes, and the match model keeps its former speed.
void SetSpeed(Client::PlayerData& player, std::int32_t stat) {
    player.PlayerItemStats.SetPlayerSpeed(stat);
    using Shared::Messages::Configs::StatConversionConfig;
    if (const auto config = Client::ConfigLocator::GetTypedConfig<StatConversionConfig>())
        player.PlayerIngameModel.Speed.Set(Kesh::Match::StatsConversionHelper::SpeedStatToSpeed(stat, *config));
}

/// A word for each number of the aim that is worth trying out.
void AddAimCommands(CommandContext& context) {
    // Rows without limits of their own get the whole float range, so clamp leaves finite values as
    // they are. It has to be lowest(), since min() is the smallest positive float. AimOPS limits
    // itself to 0 to 1: 1.4 becomes 1.
    const struct {
        const char* Id;
        const char* Description;
        float GameParameters::*Member;
        float Least = std::numeric_limits<float>::lowest(), Most = std::numeric_limits<float>::max();
    } rows[] = {
        {"AimNSA", "Aim arrow normal speed snap angle", &GameParameters::AimNormalSpeedSnapAngle},
        {"AimOSA", "Aim arrow over power speed snap angle", &GameParameters::AimOverpowerSpeedSnapAngle},
        {"AimCA", "Aim arrow change angle", &GameParameters::AimThrowDirectionChangeAngle},
        {"AimMinS", "Aim arrow min angle speed", &GameParameters::AimMinAngleSpeed},
        {"AimMaxS", "Aim arrow max angle speed (before overpower)", &GameParameters::AimMaxNormalAngleSpeed},
        {"AimMaxOS", "Aim arrow max angle speed (on overpower)", &GameParameters::AimMaxOverpowerAngleSpeed},
        {"AimOPS", "Aim over power start progress (0.0 - 1.0)", &GameParameters::AimProgressToOverpower, 0, 1},
        {"AimOPSM", "Aim over power max multiplier (% of power on max overpower)",
         &GameParameters::AimOverpowerMaxMultiplier},
    };
    for (const auto& row : rows) {
        // The member pointer and the limits are copied into the lambdas, because the table is a
        // local and is gone when the commands run.
        const auto member = row.Member;
        context.Add<float>(
            row.Id, row.Description,
            [member, least = row.Least, most = row.Most](float value) {
                (*GameParameters::Default()).*member = std::clamp(value, least, most);
            },
            [member] { return FormatNumber((*GameParameters::Default()).*member); });
    }
}

}    // namespace

void AddTuningCommands(const Ref<CommandContext>& context) {
    const Ref<Client::PlayerData> player = context->Player;
    context->Add<std::int32_t>(
        "PlayerSpeed", "Change player speed (0 - 100)",
        [player](std::int32_t value) { SetSpeed(*player, std::clamp(value, 0, MostStat)); },
        [player] { return std::to_string(player->PlayerItemStats.SpeedStat.Value()); });
    context->Add<std::int32_t>(
        "Toss", "Change current ball toss stat (0 - 100)",
        [player](std::int32_t value) { player->PlayerIngameModel.Loft.Set(std::clamp(value, 0, MostStat)); },
        [player] { return std::to_string(player->PlayerIngameModel.Loft.Value()); });
    // The model holds a share, the console a percentage: 50 is stored as 0.5 and shown as 50. The
    // cast comes before the division, as whole numbers would turn 50 / 100 into 0.
    context->Add<std::int32_t>(
        "Trajectory", "Rendered trajectory progress (0-100)",
        [player](std::int32_t value) { player->BallModel.Trajectory.Set(static_cast<float>(value) / 100); },
        [player] { return FormatNumber(player->BallModel.Trajectory.Value() * 100); });
    // The flag says "disabled", so the getter negates it to report "enabled".
    context->Add<void>(
        "SwitchExtraEffect", "",
        [] { ExtraEffectHelper::IsExtraEffectsDisabled.Set(!ExtraEffectHelper::IsExtraEffectsDisabled.Value()); },
        [] { return Format("Is Enabled: {0}", !ExtraEffectHelper::IsExtraEffectsDisabled.Value()); });

    const auto spin = Make<ConsoleCommand>("Spin", "Spin");    // only to be watched
    spin->SetLiveValue(player.Get(),
                       [player = player.Get()] { return std::to_string(player->BallModel.Spin.Value()); });
    Director::Instance().Console().AddCommand(spin);
    AddAimCommands(*context);
}

}    // namespace Console
