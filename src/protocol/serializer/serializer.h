#pragma once

#include <concepts>
#include <cstdint>
#include <span>
#include <vector>

#include "engine/core/describe.h"
#include "protocol/serializer/wire_error.h"

namespace Shared::Messages {
struct BaseMessage;
}

namespace Kesh::Pylk::Serializer {

/// Turns messages and records into the bytes that are sent and stored, and back. It has no state:
/// one serves every thread. Whatever goes wrong is a SerializationError.
class Serializer : public Object {
public:
    static Ref<Serializer> Create() { return Make<Serializer>(); }

    /// One message of the game server, together with the key of its kind.
    std::vector<std::uint8_t> Serialize(const Ref<Shared::Messages::BaseMessage>& message) const;
    /// None for a kind that this client does not know. Bytes behind the message are never looked at;
    /// `used` receives where it ended.
    Ref<Shared::Messages::BaseMessage> Deserialize(std::span<const std::uint8_t> bytes,
                                                   std::size_t* used = nullptr) const;

    /// Any record. One whose type is the base of several kinds keeps the key of its kind.
    template <class T>
    std::vector<std::uint8_t> Compress(const Ref<T>& record) const {
        return Write(Engine::TableOf<T>(), record.Raw());
    }
    template <class T>
    Ref<T> Decompress(std::span<const std::uint8_t> bytes) const {
        return Ref<T>::Adopt(Read(Engine::TableOf<T>(), bytes, nullptr).Detach());
    }
    template <class T, std::same_as<Bytes> Member>    // absent ones cannot be read either
    Ref<T> Decompress(const Member& bytes) const {
        return Decompress<T>(std::span<const std::uint8_t>(bytes.OrEmpty()));
    }

private:
    static std::vector<std::uint8_t> Write(const Engine::RecordTable& table, const Object* record);
    static Ref<Object> Read(const Engine::RecordTable& table, std::span<const std::uint8_t> bytes, std::size_t* used);
};

}    // namespace Kesh::Pylk::Serializer

namespace Shared::Messages {
using ISerializer = Kesh::Pylk::Serializer::Serializer;
}
