#include "integrations/game_analytic_context.h"

#include <algorithm>

#include "foundation/util/format.h"

namespace Game {

void GameAnalyticContext::UpdateThrowIndex(int frameNumber, int throwNumber) {
    _throwIndex = static_cast<std::size_t>(std::max(frameNumber * 2 + throwNumber - 3, 0));
}

GameAnalyticContext::Throw& GameAnalyticContext::Current() {
    if (_throws.size() <= _throwIndex) _throws.resize(_throwIndex + 1);
    return _throws[_throwIndex];
}

std::string GameAnalyticContext::Shown(std::int32_t value, std::int32_t none) {
    return value == none ? "-" : std::to_string(value);
}

std::string GameAnalyticContext::ShownTime(float seconds) { return seconds == -1 ? "-" : FormatNumber(seconds, "0.0"); }

void GameAnalyticContext::SetThrowAccuracy(Core::SlingshotThrowStatus status) {
    const bool isGood = status == Core::SlingshotThrowStatus::Good;
    Current().Accuracy = isGood ? "1" : status == Core::SlingshotThrowStatus::Perfect ? "2" : "0";
}

void GameAnalyticContext::SetThrowPower(float power) { Current().Loft = power <= 0 ? "0" : power <= 1 ? "1" : "2"; }

void GameAnalyticContext::SetBallInfo(const Text& ballId, std::int32_t level) {
    Current().BallId = ballId.IsBlank() ? "-" : *ballId;
    Current().BallLevel = Shown(level);
}

void GameAnalyticContext::SetExtraEffect(ExtraEffectHelper::ExtraEffectType effect) {
    using Type = ExtraEffectHelper::ExtraEffectType;
    Current().Critical = effect == Type::Critical ? "1" : "0";
    Current().Focus = effect == Type::Focus ? "1" : "0";
    Current().Luck = effect == Type::Luck ? "1" : "0";
}

void GameAnalyticContext::FillData(Client::AnalyticData& data) const {
    constexpr std::pair<const char*, std::string Throw::*> columns[] = {{"pins_down", &Throw::PinsDown},
                                                                        {"ball_id", &Throw::BallId},
                                                                        {"ball_lvl", &Throw::BallLevel},
                                                                        {"control_time", &Throw::TurnTime},
                                                                        {"throw_time", &Throw::AimTime},
                                                                        {"spin_throw_value", &Throw::Spin},
                                                                        {"accuracy_throw_status", &Throw::Accuracy},
                                                                        {"loft_throw_status", &Throw::Loft},
                                                                        {"crit_work", &Throw::Critical},
                                                                        {"focus_work", &Throw::Focus},
                                                                        {"luck_work", &Throw::Luck}};
    std::vector<Throw> throws = _throws;
    if (throws.size() <= _throwIndex) throws.resize(_throwIndex + 1);
    for (const auto& [key, member] : columns) {
        std::string list;
        for (const Throw& one : throws) list += (list.empty() ? "" : ";") + one.*member;
        data.Add(key, "[" + list + "]");
    }
}

void GameAnalyticContext::FillDataWithLastThrow(Client::AnalyticData& data) const {
    const Throw last = _throwIndex < _throws.size() ? _throws[_throwIndex] : Throw{};
    data.Add("ball_id", last.BallId);
    data.Add("control_time", last.TurnTime);
    data.Add("throw_time", last.AimTime);
    data.Add("accuracy_throw_status", last.Accuracy);
    data.Add("loft_throw_status", last.Loft);
}

Client::AnalyticData GameAnalyticContext::GetData() const {
    Client::AnalyticData data;
    FillData(data);
    return data;
}

}    // namespace Game
