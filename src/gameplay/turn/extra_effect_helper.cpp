#include "gameplay/turn/extra_effect_helper.h"

#include <algorithm>

#include "common/game_parameters.h"
#include "engine/math/random.h"
#include "engine/math/whole.h"
#include "foundation/config/player_storage.h"
#include "match_rules/stats_conversion_helper.h"

namespace Game {

using namespace Shared::Messages;
using namespace Kesh::Match::StatsConversionHelper;

BindType<bool> ExtraEffectHelper::IsExtraEffectsDisabled;

namespace {

const char* CounterKey(ExtraEffectHelper::ExtraEffectType effect) {
    switch (effect) {
        case ExtraEffectHelper::ExtraEffectType::Critical:
            return "criticalTotalCount";
        case ExtraEffectHelper::ExtraEffectType::Focus:
            return "focusTotalCount";
        case ExtraEffectHelper::ExtraEffectType::Luck:
            return "luckTotalCount";
        default:
            throw std::logic_error("only effects are counted");
    }
}

}    // namespace

ExtraEffectHelper::ExtraEffectHelper(PlayerStats stats, Ref<StatConversionConfig> config)
    : _stats(std::move(stats)), _config(std::move(config)) {
    ResetOverridedChances();
    IsExtraEffectsDisabled.Bind(::Bind<&ExtraEffectHelper::OnExtraEffectDisableChanged>(this));
}

void ExtraEffectHelper::Prepare(std::vector<Ref<MatchBallState>> ballStates) {
    AddConsoleCommands();
    _ballStates = std::move(ballStates);
    _effectType.Set(ExtraEffectType::None);
    BallTemplateId = "";
}

void ExtraEffectHelper::Clear() {
    _consoleCommands.Clear();
    _effectType.Set(ExtraEffectType::None);
    BallTemplateId = "";
}

void ExtraEffectHelper::CalculateChances() {
    const Outcome outcome = Roll();
    if (outcome.Effect != ExtraEffectType::None)
        PlayerStorage::SetInt(CounterKey(outcome.Effect), TotalCount(outcome.Effect) + 1);

    auto command = Make<Replayer::ReplayCommand>(ReplayCommandSource::ExtraEffectHelper);
    command->Type = ReplayCommandType::ExtraEffect;
    command->State = ReplayCommandState::Execute;
    command->Parameters = {static_cast<float>(outcome.Effect), static_cast<float>(outcome.BallIndex)};
    OnCommandSended.Raise(command);
    SetExtraEffect(static_cast<std::int32_t>(outcome.Effect), outcome.BallIndex);
    _ballStates.clear();
}

/// The first that comes up counts; each offered ball has a chance of its own.
ExtraEffectHelper::Outcome ExtraEffectHelper::Roll() const {
    for (std::size_t i = 0; i < _ballStates.size(); ++i) {
        const std::int32_t critical = _stats.Critical(*_ballStates[i]);
        if (HasLuck(ExtraEffectType::Critical, CriticalStatToCriticalChance(critical, *_config)))
            return {ExtraEffectType::Critical, static_cast<std::int32_t>(i)};
    }
    if (HasLuck(ExtraEffectType::Focus, ConcentrationStatToFocusChance(_stats.Concentration(), *_config)))
        return {ExtraEffectType::Focus};
    if (HasLuck(ExtraEffectType::Luck, StaminaStatToLuckChance(_stats.Stamina(), *_config)))
        return {ExtraEffectType::Luck};
    return {ExtraEffectType::None};
}

bool ExtraEffectHelper::HasLuck(ExtraEffectType effect, float chance) const {
    const float overrided = _overridedChances[static_cast<std::size_t>(effect) - 1];
    if (overrided >= 0) chance = overrided;
    return chance > 0 && Random::Share() <= chance;
}

void ExtraEffectHelper::SetExtraEffect(std::int32_t effectType, std::int32_t selectedBallIndex) {
    if (selectedBallIndex >= 0 && selectedBallIndex < std::ssize(_ballStates))
        BallTemplateId = _ballStates[selectedBallIndex]->BallTemplateId;
    _effectType.Set(static_cast<ExtraEffectType>(effectType));
}

float ExtraEffectHelper::TryModifyPlayerThrowSpeed(float playerThrowSpeed, const Text& selectedBallId) const {
    if (_effectType != ExtraEffectType::Critical || BallTemplateId != selectedBallId) return playerThrowSpeed;

    constexpr std::int32_t BestStat = 100;
    const GameParameters& tuning = *GameParameters::Default();
    return std::min((1 + tuning.CriticalEffectSpeedIncreasePercent) * playerThrowSpeed,
                    SpeedStatToSpeed(BestStat, *_config) * tuning.AimOverpowerMaxMultiplier);
}

void ExtraEffectHelper::ApplyCommand(const Ref<Replayer::ReplayCommand>& command) {
    if (command->Source != ReplayCommandSource::ExtraEffectHelper || command->Type != ReplayCommandType::ExtraEffect)
        return;
    const std::vector<float>& values = command->Parameters.OrEmpty();
    if (values.size() < 2) return;    // a damaged recording
    SetExtraEffect(ToWhole<std::int32_t>(values[0]), ToWhole<std::int32_t>(values[1]));
}

void ExtraEffectHelper::Override(ExtraEffectType effect, float chance) {
    Overrided(effect) = std::clamp(chance, StatChance, 1.0f);
}

void ExtraEffectHelper::OnExtraEffectDisableChanged(bool isDisabled) {
    _overridedChances.fill(isDisabled ? 0 : StatChance);
}

std::int32_t ExtraEffectHelper::TotalCount(ExtraEffectType effect) { return PlayerStorage::GetInt(CounterKey(effect)); }

void ExtraEffectHelper::AddConsoleCommands() {
    _consoleCommands.Clear();
    using ChanceCommand = Console::ConsoleCommandWithArgument<float>;
    _consoleCommands.Add(
        {Make<ChanceCommand>("CriticalChance", "Set chance for critical strike (0.0-1.0), -1 to disable",
                             ::Bind<&ExtraEffectHelper::OverrideCriticalChance>(this)),
         Make<ChanceCommand>("FocusChance", "Set chance for focus strike (0.0-1.0), -1 to disable",
                             ::Bind<&ExtraEffectHelper::OverrideFocusChance>(this)),
         Make<ChanceCommand>("LuckChance", "Set chance for luck pin action (0.0-1.0), -1 to disable",
                             ::Bind<&ExtraEffectHelper::OverrideLuckChance>(this)),
         Make<Console::ConsoleCommand>("ResetChance", "Reset chance for all",
                                       ::Bind<&ExtraEffectHelper::ResetOverridedChances>(this))});
}

}    // namespace Game
