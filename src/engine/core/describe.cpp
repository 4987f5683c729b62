#include "engine/core/describe.h"

#include <algorithm>
#include <cstdlib>
#include <ostream>

#include "engine/core/build_once.h"

namespace Engine {
namespace {

/// Reads "Draw = -1, Lose, Win" as the compiler does.
std::vector<EnumEntry> ReadEnumDeclaration(std::string_view text) {
    std::vector<EnumEntry> entries;
    std::int64_t next = 0;
    while (!text.empty()) {
        const std::string item(text.substr(0, text.find(',')));
        text.remove_prefix(std::min(text.size(), item.size() + 1));

        const std::size_t start = item.find_first_not_of(' ');
        if (start == std::string::npos) continue;    // behind a last comma
        const std::size_t assigned = item.find('=');
        if (assigned != std::string::npos) next = std::strtoll(item.c_str() + assigned + 1, nullptr, 0);
        entries.push_back({next++, item.substr(start, item.find_first_of(" =", start) - start)});
    }
    return entries;
}

void AddFields(const RecordTable& table, std::span<const Field> RecordTable::*own, std::vector<Field>& all) {
    for (const RecordTable* level = &table; level; level = level->Base ? &level->Base() : nullptr)
        all.insert(all.end(), (level->*own).begin(), (level->*own).end());
}

}    // namespace

const std::vector<EnumEntry>& EnumTable::Entries() const {
    return BuildOnce<std::vector<EnumEntry>>(_entries, [this] { return ReadEnumDeclaration(_declaration); });
}

const std::string* EnumTable::NameOf(std::int64_t value) const {
    for (const EnumEntry& entry : Entries())
        if (entry.Value == value) return &entry.Name;
    return nullptr;
}

std::optional<std::int64_t> EnumTable::ValueOf(std::string_view name) const {
    for (const EnumEntry& entry : Entries())
        if (entry.Name == name) return entry.Value;
    return std::nullopt;
}

std::string EnumName(const EnumTable& names, std::int64_t value) {
    const std::string* name = names.NameOf(value);
    return name ? *name : std::to_string(value);
}

void PrintEnumValue(std::ostream& out, const EnumTable& names, std::int64_t value) { out << EnumName(names, value); }

const std::vector<Field>& RecordTable::Fields() const {
    return BuildOnce<std::vector<Field>>(AllFields, [this] {
        std::vector<Field> all;
        AddFields(*this, &RecordTable::OwnFields, all);
        AddFields(*this, &RecordTable::OwnLastFields, all);
        return all;
    });
}

const Field* RecordTable::FindField(std::string_view key) const {
    for (const Field& field : Fields())
        if (field.Key == key) return &field;
    return nullptr;
}

}    // namespace Engine
