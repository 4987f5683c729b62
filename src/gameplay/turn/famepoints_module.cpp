#include "gameplay/turn/famepoints_module.h"

#include <algorithm>
#include <cmath>

#include "engine/math/whole.h"
#include "foundation/util/format.h"
#include "model/configs/match/rooms_config.h"
#include "model/configs/match/throw_tuning.h"

namespace Game {

using Core::SlingshotThrowStatus;
using Shared::Messages::ThrowResult;
using namespace Shared::Messages::Configs;

void FamepointsModule::Init(const Ref<FamePointsConfig>& config, const Ref<RoomGame>& room, float charisma,
                            const Ref<TurnContext>& turnContext) {
    _maxThrowFollowers = config->GetThrowBudget(room->Audience, charisma);
    _maxSpin = room->MaxSpinFP;
    _turnContext = turnContext;
    _config = config;
}

std::int32_t FamepointsModule::CalculateFPValue(Kind kind, float conditionValue) const {
    if (!_config) return 0;

    float percent = 0;
    float maximum = ConditionMax;
    if (kind == Kind::Toss) percent = _config->TossFamePoints;
    if (kind == Kind::Accuracy) percent = _config->AccuracyFamePoints;
    if (kind == Kind::Spin) {
        percent = _config->SpinFamePoints;
        maximum = _maxSpin;
    }
    return FamePointsConfig::GetShare(std::min(conditionValue / maximum, 1.0f) * percent, _maxThrowFollowers);
}

float FamepointsModule::GetAccurancyProgress(SlingshotThrowStatus status) const {
    if (!_config) return 0;
    return status == SlingshotThrowStatus::Perfect ? ConditionMax
           : status == SlingshotThrowStatus::Nice  ? ConditionMax / 2
                                                   : 0;
}

void FamepointsModule::AddThrowFP(Kind kind, std::int32_t conditionValue, const std::string& descriptionText) {
    const bool isResult = kind == Kind::ThrowResultSuccess || kind == Kind::ThrowResultFail;
    if (!_config || kind == Kind::None || (conditionValue == 0 && !isResult)) return;

    const ThrowFPDescription* known = _throwValues.Find(kind);
    _throwValues.Set(kind, {descriptionText, conditionValue + (known ? known->FPValue : 0)});
}

void FamepointsModule::FinalizeFamePoints(ThrowResult throwResult) {
    if (!_config) return;

    struct Reward {
        float Multiplier;
        const char* Text;
        Kind Type = Kind::ThrowResultSuccess;
    };
    const auto reward = [&]() -> Reward {
        switch (throwResult) {
            case ThrowResult::Strike:
                return {_config->StrikeModifier, "x{0} STRIKE!"};
            case ThrowResult::Spare:
                return {_config->SpareModifier, "x{0} SPARE!"};
            case ThrowResult::SpareAfterSplit:
                return {_config->SplitSpareModifier, "x{0} SPARE!"};
            case ThrowResult::Open:
                return {_config->OpenModifier, "x{0} OPEN!"};
            case ThrowResult::OpenMiss:
            case ThrowResult::Miss:
                return {_config->MissModifier, "MISS!", Kind::ThrowResultFail};
            case ThrowResult::Split:
            case ThrowResult::AnyPin:
                return {_config->NiceModifier, "x{0} NICE!"};
            default:
                return {1, ""};
        }
    }();
    const std::int32_t earned = _turnContext->FamePoints;
    const auto total = ToWhole<std::int32_t>(reward.Multiplier * earned);
    AddThrowFP(reward.Type, std::max(total - earned, 0), Format(reward.Text, reward.Multiplier));
    _turnContext->FamePoints = total;
}

FamepointsModule::ThrowFP FamepointsModule::TakeThrowFP() { return std::exchange(_throwValues, ThrowFP::Empty()); }

void FamepointsModule::OnThrowStart() {
    _predictedValues.clear();
    _throwValues = ThrowFP::Empty();
}

void FamepointsModule::OnTossProgressChanged(float value, float previous) {
    ShowPredictionFP(Kind::Toss, (value - previous) * 100, ConditionMax);
}

void FamepointsModule::OnSpinChanged(std::int32_t value, std::int32_t previous) {
    ShowPredictionFP(Kind::Spin, std::abs(value) - std::abs(previous), _maxSpin);
}

void FamepointsModule::OnAccuracyProgressChanged(SlingshotThrowStatus status) {
    ShowPredictionFP(Kind::Accuracy, GetAccurancyProgress(status), ConditionMax);
}

void FamepointsModule::ShowPredictionFP(Kind kind, float difference, float maximum) {
    if (!_config || !ShouldShow) return;
    float& predicted = _predictedValues[kind];
    predicted = std::max(predicted, 0.0f) + difference;
    OnPredictionChanged.Raise(kind, predicted / maximum);
}

}    // namespace Game
