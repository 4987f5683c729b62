#pragma once

#include <string>

#include "match_rules/analytic_events.h"

namespace Server {

/// Collects what the rules report of each throw, a line of JSON each, for whoever wants to know how people play. A file
/// that has grown long takes the place of the one before it.
class Reports final : public Kesh::Pylk::AnalyticEvents::IAnalyticEventReceiver {
public:
    explicit Reports(std::string folder) : _folder(std::move(folder)) {}
    ~Reports() override { Flush(); }

    void AddEvent(const Ref<Kesh::Pylk::AnalyticEvents::IAnalyticEvent>& event) override;
    void Flush() override;

private:
    std::string _folder;
    std::string _waiting;    // lines
};

}    // namespace Server
