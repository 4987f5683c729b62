/*
 * Leaves the event's data as the caller passed it and keeps no services.
 */
#include "services/client_analytic_helper.h"

#include "core_loop/services.h"

namespace Client {

ClientAnalyticHelper::ClientAnalyticHelper(const Ref<Services>&) {}
void ClientAnalyticHelper::FillBaseAnalyticParams(AnalyticData&) {}

}    // namespace Client
