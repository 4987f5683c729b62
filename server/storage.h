#pragma once

#include "engine/platform/files.h"
#include "protocol/serializer/serializer.h"

namespace Server {

using Packet = std::vector<std::uint8_t>;    // a message or a record as it travels and as it is stored

inline const Shared::Messages::ISerializer& Serializer() {
    static const Ref<Shared::Messages::ISerializer> serializer = Shared::Messages::ISerializer::Create();
    return *serializer;
}

inline std::string_view TextOf(const Packet& bytes) {
    return {reinterpret_cast<const char*>(bytes.data()), bytes.size()};
}
inline std::span<const std::uint8_t> BytesOf(std::string_view text) {
    return {reinterpret_cast<const std::uint8_t*>(text.data()), text.size()};
}

/// The record that the file holds, or none without a file. Throws when it is damaged.
template <class T>
Ref<T> ReadRecord(const std::string& path) {
    const auto stored = Files::Read(path);
    return stored ? Serializer().Decompress<T>(BytesOf(*stored)) : nullptr;
}
template <class T>
void WriteRecord(const std::string& path, const Ref<T>& record) {
    Files::Write(path, TextOf(Serializer().Compress(record)));
}

}    // namespace Server
