#pragma once

#include <algorithm>
#include <functional>
#include <vector>

#include "engine/core/list.h"
#include "engine/core/log.h"
#include "engine/core/object.h"

namespace Shared::Messages::Configs {

/// The first row, in the delivered order, whose member equals the value; none when no row does.
template <class Row, class Owner, class Member, class Value>
Ref<Row> FindRow(const std::vector<Ref<Row>>& rows, Member Owner::*member, const Value& value) {
    for (const Ref<Row>& row : rows) {
        if ((*row).*member == value) return row;
    }
    return nullptr;
}
template <class Row, class Owner, class Member, class Value>
Ref<Row> FindRow(const List<Ref<Row>>& rows, Member Owner::*member, const Value& value) {
    return FindRow(rows.Items(), member, value);
}

/// The rows in the order of a member, the lowest first unless told otherwise; equal ones keep their delivered order.
template <class Row, class Owner, class Member, class Order = std::less<>>
std::vector<Ref<Row>> SortedBy(const List<Ref<Row>>& rows, Member Owner::*member, Order comesFirst = {}) {
    std::vector<Ref<Row>> sorted = rows.Items();
    std::stable_sort(sorted.begin(), sorted.end(),
                     [&](const Ref<Row>& a, const Ref<Row>& b) { return comesFirst((*a).*member, (*b).*member); });
    return sorted;
}

}    // namespace Shared::Messages::Configs
