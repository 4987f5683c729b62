#pragma once

#include <vector>

#include "engine/core/callback.h"
#include "engine/core/describe.h"

ENUM(ScheduleRecordType, std::int32_t, Once, Repeated)

/// One registered action.
struct ScheduleRecord : Object {
    ScheduleRecord(Callback<> action, float delay, ScheduleRecordType type);

    double Time;    // of the game clock at which it is due
    float Delay;    // for a repeated one also its interval
    const Callback<> Action;
    const ScheduleRecordType Type;

    std::string ToString() const;
};

/// Runs actions at their time of the game clock. Each action is registered once at most: registering
/// it again replaces it. An action whose target has gone drops out by itself; Callback::KeepingTarget
/// is for helpers that nobody else holds. Main thread only.
class Scheduler : public Object {
public:
    // A delay of 0 or less runs the action at once, inside the call, and errors reach the caller.
    void Schedule(const Callback<>& action, float delayInSeconds);
    void ScheduleUpdate(const Callback<>& action, float intervalInSeconds);         // repeated; 0: in each frame
    void ScheduleFixedUpdate(const Callback<>& action, float intervalInSeconds);    // among the physics steps

    void Unschedule(const Callback<>& action, bool firstOnly = false);
    void UnscheduleAllByTarget(const Object* target);
    void UnscheduleAll(bool checkItems);    // with `checkItems` each one left is logged

    void LogAll() const;
    std::size_t Count() const { return _scheduleItems.size() + _fixedUpdatedScheduleItems.size(); }

    // The Director's calls.
    void Update() { Run(_scheduleItems); }
    void FixedUpdate() { Run(_fixedUpdatedScheduleItems); }

private:
    using Records = std::vector<Ref<ScheduleRecord>>;

    void Register(Records& records, const Callback<>& action, float delay, ScheduleRecordType type);
    static void Run(Records& records);

    Records _scheduleItems;
    Records _fixedUpdatedScheduleItems;
};
