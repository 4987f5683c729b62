#pragma once

#include <random>
#include <set>

#include "engine/core/describe.h"

/// Records with every member filled at random, whatever their type: made from the same tables as the
/// codec. Equal seeds give equal records.
class RandomRecord {
public:
    explicit RandomRecord(std::uint64_t seed) : _random(seed) {}

    /// A record of this type or, for the base of a union, of any kind of it. Null when there is none.
    Ref<Object> Make(const Engine::RecordTable& declared);
    void Fill(const Engine::RecordTable& table, void* record);

private:
    void FillValue(const Engine::ValueType& type, void* value);
    std::uint64_t Below(std::uint64_t limit) { return _random() % limit; }

    std::mt19937_64 _random;
    int _depth = 0;
};

/// Every record that can be reached from these through members and unions, themselves included.
std::set<const Engine::RecordTable*> ReachableFrom(std::initializer_list<const Engine::RecordTable*> roots);
