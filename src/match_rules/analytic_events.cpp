#include "match_rules/analytic_events.h"

#include "engine/core/json.h"

using namespace Kesh::Pylk::AnalyticEvents;

RECORDS((IAnalyticEvent), (MatchEvent, IAnalyticEvent), (LogEvent, IAnalyticEvent), (MetaEvent, IAnalyticEvent))

std::string MatchEvent::GetData() const { return ToJson(*this); }
std::string LogEvent::GetData() const { return ToJson(*this); }
std::string MetaEvent::GetData() const { return ToJson(*this); }
