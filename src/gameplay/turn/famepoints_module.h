#pragma once

#include <map>

#include "common/fame_points_values_types.h"
#include "engine/core/event.h"
#include "gameplay/slingshot/slingshot_throw_status.h"
#include "gameplay/turn/turn_context.h"
#include "match_rules/records/throw_result.h"

namespace Shared::Messages::Configs {
struct FamePointsConfig;
struct RoomGame;
}    // namespace Shared::Messages::Configs

namespace Game {

/// The fame points (followers) that the audience of a room gives for a throw: some for its power, its spin
/// and its accuracy, and all of them times a factor for the result. The turn context holds the sum. Before
/// Init nothing is earned.
class FamepointsModule : public Object {
public:
    using Kind = Constants::FamePointsValuesTypes;
    struct ThrowFPDescription {
        std::string DescriptionText;
        std::int32_t FPValue = 0;
        bool operator==(const ThrowFPDescription&) const = default;
    };
    using ThrowFP = Map<Kind, ThrowFPDescription>;

    void Init(const Ref<Shared::Messages::Configs::FamePointsConfig>& config,
              const Ref<Shared::Messages::Configs::RoomGame>& room, float charisma,
              const Ref<TurnContext>& turnContext);

    std::int32_t CalculateFPValue(Kind kind, float conditionValue) const;
    float GetAccurancyProgress(Core::SlingshotThrowStatus status) const;    // percent
    void AddThrowFP(Kind kind, std::int32_t conditionValue, const std::string& descriptionText);
    void FinalizeFamePoints(Shared::Messages::ThrowResult throwResult);    // at the end of every turn
    ThrowFP TakeThrowFP();    // the entries of the throw, to be shown after its score

    // While the local player aims, the display shows what the throw would earn: for each kind a share of its most.
    void OnThrowStart();
    void OnTossProgressChanged(float value, float previous);
    void OnSpinChanged(std::int32_t value, std::int32_t previous);
    void OnAccuracyProgressChanged(Core::SlingshotThrowStatus status);
    void OnAimEnded() { ShowPredictionFP(Kind::Toss, 0, ConditionMax); }
    Event<Kind, float> OnPredictionChanged;
    bool ShouldShow = true;

private:
    static constexpr float ConditionMax = 100;

    void ShowPredictionFP(Kind kind, float difference, float maximum);

    Ref<Shared::Messages::Configs::FamePointsConfig> _config;    // none before Init
    Ref<TurnContext> _turnContext;
    std::int32_t _maxSpin = 0;
    std::int32_t _maxThrowFollowers = 0;
    ThrowFP _throwValues = ThrowFP::Empty();
    std::map<Kind, float> _predictedValues;
};

}    // namespace Game
