#include "foundation/scheduling/scheduler.h"

#include <algorithm>

#include "engine/core/log.h"
#include "engine/core/type_name.h"
#include "engine/scene/time.h"

namespace {

std::string TargetName(const Callback<>& action) {
    const Object* target = action.Target();
    return target ? TypeName(typeid(*target)) : "";
}
std::string FunctionName(const Callback<>& action) {
    const std::string name = action.Describe();
    return name.substr(name.rfind('.') + 1);
}

/// The records leave the list before they end: what goes with one may come back to the scheduler.
template <class Records, class IsWanted>
void Remove(Records& records, bool firstOnly, IsWanted isWanted) {
    Records removed;
    std::erase_if(records, [&](const auto& record) {
        if ((firstOnly && !removed.empty()) || !isWanted(record)) return false;
        removed.push_back(record);
        return true;
    });
}

}    // namespace

ScheduleRecord::ScheduleRecord(Callback<> action, float delay, ScheduleRecordType type)
    : Time(::Time::Now() + delay), Delay(delay), Action(std::move(action)), Type(type) {}

std::string ScheduleRecord::ToString() const {
    return "Target: " + TargetName(Action) + " action: " + FunctionName(Action);
}

void Scheduler::Schedule(const Callback<>& action, float delayInSeconds) {
    Register(_scheduleItems, action, delayInSeconds, ScheduleRecordType::Once);
}
void Scheduler::ScheduleUpdate(const Callback<>& action, float intervalInSeconds) {
    Register(_scheduleItems, action, intervalInSeconds, ScheduleRecordType::Repeated);
}
void Scheduler::ScheduleFixedUpdate(const Callback<>& action, float intervalInSeconds) {
    Register(_fixedUpdatedScheduleItems, action, intervalInSeconds, ScheduleRecordType::Repeated);
}

void Scheduler::Register(Records& records, const Callback<>& action, float delay, ScheduleRecordType type) {
    Unschedule(action);
    if (delay <= 0) {
        action();
        if (type == ScheduleRecordType::Once) return;
    }
    records.push_back(Make<ScheduleRecord>(action, delay, type));
}

void Scheduler::Run(Records& records) {
    const double now = Time::Now();
    // The list may change in each call: the place stays, whatever has moved there.
    for (std::size_t place = 0; place < records.size();) {
        if (records[place]->Time > now) {
            ++place;
            continue;
        }
        const Ref<ScheduleRecord> kept = records[place];
        ScheduleRecord& record = *kept;
        const bool isLost = record.Action.IsLost();
        if (isLost) record.Action.ReportLoss();
        try {
            record.Action();
        } catch (const std::exception& error) {
            LogError("scheduler", "Exception during scheduled action ", error.what(), " (", record.ToString(), ")");
        }

        if (record.Type == ScheduleRecordType::Repeated && !isLost) {
            record.Time += record.Delay;
            ++place;
        } else {
            const auto found = std::find(records.begin(), records.end(), kept);
            if (found != records.end()) records.erase(found);
        }
    }
}

void Scheduler::Unschedule(const Callback<>& action, bool firstOnly) {
    const auto isSame = [&](const Ref<ScheduleRecord>& record) { return record->Action == action; };
    Remove(_scheduleItems, firstOnly, isSame);
    Remove(_fixedUpdatedScheduleItems, firstOnly, isSame);
}

void Scheduler::UnscheduleAllByTarget(const Object* target) {
    const auto isTheirs = [&](const Ref<ScheduleRecord>& record) {
        return target && record->Action.Target() == target;
    };
    Remove(_scheduleItems, false, isTheirs);
    Remove(_fixedUpdatedScheduleItems, false, isTheirs);
}

void Scheduler::UnscheduleAll(bool checkItems) {
    for (Records* records : {&_scheduleItems, &_fixedUpdatedScheduleItems}) {
        Records dropped;    // emptied first: what goes with a record may come back here
        dropped.swap(*records);
        if (!checkItems) continue;
        for (const Ref<ScheduleRecord>& record : dropped)
            LogInfo("scheduler", "Scheduler error: ", FunctionName(record->Action), " on ", TargetName(record->Action),
                    " wasn't unscheduled properly");
    }
}

void Scheduler::LogAll() const {
    for (const Records* records : {&_scheduleItems, &_fixedUpdatedScheduleItems})
        for (const Ref<ScheduleRecord>& record : *records)
            LogInfo("scheduler", "SCHEDULE ", TargetName(record->Action), " ", FunctionName(record->Action));
}
