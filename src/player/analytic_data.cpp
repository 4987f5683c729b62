#include "player/analytic_data.h"

namespace Client {

void AnalyticData::Add(std::string key, AnalyticValue value) {
    if (Contains(key)) throw Error("the event has a value \"" + key + "\" already");
    Set(std::move(key), std::move(value));
}

}    // namespace Client
