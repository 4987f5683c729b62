/*
 * Wraps packed values in LZ4 blocks and unwraps them again. CompressValue writes a single block
 * behind its decoded length; PlainValue has TakeBlocks recognise the layout, checks the announced
 * lengths and only then decodes the blocks one behind another into its borrowed buffer. Bytes that
 * are not in a compressed layout are not copied: the value then points into what was received,
 * which has to outlive it.
 */
#include "protocol/serializer/compression.h"

#include <lz4.h>

#include <memory>

#include "protocol/serializer/unpacker.h"
#include "protocol/serializer/wire_error.h"

namespace Kesh::Pylk::Serializer {
namespace {

constexpr std::size_t SmallestCompressed = 64;
constexpr std::size_t LargestValue = MemoryFor(0);    // far above any config or replay
constexpr std::int8_t BlockArray = 98;
constexpr std::int8_t SingleBlock = 99;

struct Block {
    std::size_t Length = 0;    // once decoded
    std::span<const std::uint8_t> Compressed;
};

[[noreturn]] void ThrowBlockCorrupted() {
    throw WireError("LZ4 block is corrupted, or invalid length has been given.");
}

/// The blocks of a compressed value; none when the value is plain.
std::vector<Block> TakeBlocks(Unpacker& in) {
    std::vector<Block> blocks;
    if (in.IsExtension()) {
        const Unpacker::Extension extension = in.TakeExtensionHeader();
        if (extension.Type != SingleBlock) return {};
        Unpacker payload(in.TakeBytes(extension.Size));
        // A negative length turns into a huge unsigned one, which PlainValue refuses because no
        // block can expand that far.
        const auto length = static_cast<std::size_t>(payload.TakeInteger<std::int32_t>());
        blocks.push_back({length, payload.TakeBytes(payload.Left())});
        return blocks;
    }

    if (!in.IsArray()) return {};
    const std::size_t count = in.TakeArrayHeader();
    // Giving up after some headers have been taken is fine: PlainValue already refers to
    // everything received, and its reader is not used again.
    if (count == 0 || in.Left() == 0 || !in.IsExtension() || in.TakeExtensionHeader().Type != BlockArray) return {};

    constexpr std::size_t smallestBlock = 4;    // its length, a header and a byte
    // The count comes from the sender, so it is held against the bytes left before memory is
    // taken: a count of 1,001 needs at least 4,000 more bytes.
    if ((count - 1) * smallestBlock > in.Left()) ThrowBlockCorrupted();
    blocks.resize(count - 1);
    for (Block& block : blocks) block.Length = static_cast<std::size_t>(in.TakeInteger<std::int32_t>());
    for (Block& block : blocks) block.Compressed = in.TakeBinary();
    return blocks;
}

/// One LZ4 state per thread; preparing a fresh one costs more than compressing a short message.
LZ4_stream_t* CompressorState() {
    struct Free {
        void operator()(LZ4_stream_t* state) const { LZ4_freeStream(state); }
    };
    thread_local std::unique_ptr<LZ4_stream_t, Free> state(LZ4_createStream());
    // Also forgets the previous message; otherwise the new block could refer back to data that its
    // reader does not have.
    LZ4_resetStream_fast(state.get());
    return state.get();
}

// Has to match the forms PutUnsigned chooses, because the extension header states the size before
// the number is written: 300 takes 3 bytes, cd 01 2c.
std::size_t PackedSize(std::size_t number) { return number < 0x80 ? 1 : number <= 0xff ? 2 : number <= 0xffff ? 3 : 5; }

}    // namespace

std::vector<std::uint8_t> CompressValue(std::span<const std::uint8_t> packed) {
    if (packed.size() < SmallestCompressed) return {packed.begin(), packed.end()};
    if (packed.size() > LargestValue) throw WireError("The value is too large to be sent.");

    Packer out;
    // PutUnsigned does not check for room itself. The headers and the length take at most 9 bytes
    // of the 16 reserved here.
    out.MakeRoom();
    out.PutArrayHeader(2);
    out.PutExtensionHeader(BlockArray, PackedSize(packed.size()));
    out.PutUnsigned(packed.size());
    const int size = static_cast<int>(packed.size());
    // The worst case for data that does not shrink, so the compressor cannot run out of room.
    const int bound = LZ4_compressBound(size);
    out.PutBinary32(static_cast<std::size_t>(bound), [&](std::uint8_t* room) {
        return LZ4_compress_fast_continue(CompressorState(), reinterpret_cast<const char*>(packed.data()),
                                          reinterpret_cast<char*>(room), size, bound, 1);
    });
    return {out.Written().begin(), out.Written().end()};
}

PlainValue::PlainValue(std::span<const std::uint8_t> received) : _bytes(received) {
    Unpacker in(received);
    const std::vector<Block> blocks = TakeBlocks(in);
    if (blocks.empty()) return;

    std::size_t total = 0;
    for (const Block& block : blocks) {
        if (block.Length == 0) throw WireError("Output is empty.");
        total += block.Length;
        // A byte of an LZ4 block stands for 255 bytes at most.
        if (block.Length > block.Compressed.size() * 255 || total > MemoryFor(received.size())) ThrowBlockCorrupted();
    }
    // Nothing in the borrowed buffer is worth keeping, hence 0 used bytes.
    if (total > _buffer.Capacity()) _buffer.Grow(0, total);
    std::size_t at = 0;
    for (const Block& block : blocks) {
        const int decoded = LZ4_decompress_safe(
            reinterpret_cast<const char*>(block.Compressed.data()), reinterpret_cast<char*>(_buffer.Data() + at),
            static_cast<int>(block.Compressed.size()), static_cast<int>(block.Length));
        // A negative result means a malformed block, a smaller one that the announced length was
        // wrong.
        if (decoded != static_cast<int>(block.Length)) ThrowBlockCorrupted();
        at += block.Length;
    }
    _bytes = {_buffer.Data(), total};
    // The position behind the last block; anything received after it is left to the caller.
    _compressedSize = in.Position();
}

}    // namespace Kesh::Pylk::Serializer
