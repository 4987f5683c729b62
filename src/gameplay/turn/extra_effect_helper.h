#pragma once

#include <array>
#include <functional>
#include <vector>

#include "foundation/console/command_list.h"
#include "foundation/state/bind_type.h"
#include "gameplay/replay/replay_command_provider.h"
#include "match_rules/records/short_player_data.h"

namespace Shared::Messages::Configs {
struct StatConversionConfig;
}

namespace Game {

/// The extra effect that a throw may have: a faster ball, an aim that stands still, or a pin that falls
/// by luck. It is rolled before each throw of the local player, and travels with the recorded turn.
class ExtraEffectHelper : public Object,
                          public Replayer::IReplayCommandSender,
                          public Replayer::IReplayCommandReceiver {
public:
    ENUM_MEMBER(ExtraEffectType, std::int32_t, None, Critical, Focus, Luck)
    using MatchBallState = Shared::Messages::Models::ShortPlayerData::PlayerRackspotState::MatchBallState;

    /// Stats of the local player. `Critical` is asked for balls that the player owns.
    struct PlayerStats {
        std::function<std::int32_t(const MatchBallState&)> Critical;
        std::function<std::int32_t()> Concentration;
        std::function<std::int32_t()> Stamina;
    };

    ExtraEffectHelper(PlayerStats stats, Ref<Shared::Messages::Configs::StatConversionConfig> config);

    void Prepare(std::vector<Ref<MatchBallState>> ballStates);    // the balls offered for the coming throw
    void CalculateChances();                                      // once a throw
    void Clear();                                                 // after the turn

    const IReadOnlyBindType<ExtraEffectType>& EffectType() const { return _effectType; }
    IReadOnlyBindType<ExtraEffectType>& EffectType() { return _effectType; }
    Text BallTemplateId = "";    // the ball that is faster
    void SetExtraEffect(std::int32_t effectType, std::int32_t selectedBallIndex);
    float TryModifyPlayerThrowSpeed(float playerThrowSpeed, const Text& selectedBallId) const;

    void ApplyCommand(const Ref<Replayer::ReplayCommand>& command) override;

    // Chances from 0 to 1 instead of those of the stats; -1 brings these back.
    void OverrideCriticalChance(float overridedChance) { Override(ExtraEffectType::Critical, overridedChance); }
    void OverrideFocusChance(float overridedChance) { Override(ExtraEffectType::Focus, overridedChance); }
    void OverrideLuckChance(float overridedChance) { Override(ExtraEffectType::Luck, overridedChance); }
    void ResetOverridedChances() { _overridedChances.fill(StatChance); }

    /// Developers switch all effects off.
    static BindType<bool> IsExtraEffectsDisabled;

    /// How often an effect has come up on this device.
    static std::int32_t TotalCount(ExtraEffectType effect);

private:
    static constexpr float StatChance = -1;

    struct Outcome {
        ExtraEffectType Effect;
        std::int32_t BallIndex = -1;
    };

    Outcome Roll() const;
    bool HasLuck(ExtraEffectType effect, float chance) const;
    float& Overrided(ExtraEffectType effect) { return _overridedChances[static_cast<std::size_t>(effect) - 1]; }
    void Override(ExtraEffectType effect, float chance);
    void OnExtraEffectDisableChanged(bool isDisabled);
    void AddConsoleCommands();

    PlayerStats _stats;
    Ref<Shared::Messages::Configs::StatConversionConfig> _config;
    BindType<ExtraEffectType> _effectType;
    std::array<float, 3> _overridedChances;
    std::vector<Ref<MatchBallState>> _ballStates;
    Console::CommandList _consoleCommands;
};

}    // namespace Game
