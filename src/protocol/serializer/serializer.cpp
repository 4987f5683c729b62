#include "protocol/serializer/serializer.h"

#include "engine/core/type_name.h"
#include "protocol/envelope/base_message.h"
#include "protocol/serializer/compression.h"
#include "protocol/serializer/record_codec.h"

namespace Kesh::Pylk::Serializer {

using Shared::Messages::BaseMessage;

std::vector<std::uint8_t> Serializer::Serialize(const Ref<BaseMessage>& message) const { return Compress(message); }

Ref<BaseMessage> Serializer::Deserialize(std::span<const std::uint8_t> bytes, std::size_t* used) const {
    return Ref<BaseMessage>::Adopt(Read(Engine::TableOf<BaseMessage>(), bytes, used).Detach());
}

std::vector<std::uint8_t> Serializer::Write(const Engine::RecordTable& table, const Object* record) {
    try {
        Packer out;
        WriteReferred(out, table, record);
        return CompressValue(out.Written());
    } catch (const std::exception& error) {
        throw SerializationError("Failed to serialize " + TypeName(*table.Type) + " value. " + error.what());
    }
}

Ref<Object> Serializer::Read(const Engine::RecordTable& table, std::span<const std::uint8_t> bytes, std::size_t* used) {
    try {
        const PlainValue plain(bytes);
        Unpacker in(plain.Bytes(), MemoryFor(bytes.size()));
        Ref<Object> record = ReadReferred(in, table);
        if (used) *used = plain.WasCompressed() ? plain.CompressedSize() : in.Position();
        return record;
    } catch (const std::exception& error) {
        throw SerializationError("Failed to deserialize " + TypeName(*table.Type) + " value. " + error.what());
    }
}

}    // namespace Kesh::Pylk::Serializer
