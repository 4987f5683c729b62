#include "foundation/util/byte_map.h"

#include <gtest/gtest.h>

namespace {

TEST(ByteMap, BytesOfValues) {
    EXPECT_EQ(FloatByteMap::ToByte(1), (FloatByteMap::Bytes{0x00, 0x00, 0x80, 0x3f}));
    EXPECT_EQ(IntByteMap::ToByte(-2), (IntByteMap::Bytes{0xfe, 0xff, 0xff, 0xff}));

    EXPECT_EQ(Vector3ByteMap::Create({0, 1, 0}).VY3, 0x80);

    const auto oddNumber = std::bit_cast<float>(0x7fa12345u);    // not a number, with a pattern of its own
    EXPECT_EQ(std::bit_cast<std::uint32_t>(FloatByteMap::FromByte(FloatByteMap::ToByte(oddNumber))), 0x7fa12345u);
}

TEST(ByteMap, ARecordValueByValue) {
    std::array<std::uint8_t, 15> data{};
    std::size_t index = 0;
    ByteMapConverter::PackBoolToByte(true, data, index);
    ByteMapConverter::PackShortToByte(-300, data, index);
    ByteMapConverter::PackVector3ToByte({1, 2.5f, -3}, data, index);
    EXPECT_EQ(index, 15u);
    EXPECT_THROW(ByteMapConverter::PackByteToByte(1, data, index), Error);

    index = 0;
    data[0] = 7;
    EXPECT_TRUE(ByteMapConverter::UnpackBoolFromByte(data, index));
    EXPECT_EQ(ByteMapConverter::UnpackShortFromByte(data, index), -300);
    EXPECT_EQ(ByteMapConverter::UnpackVector3FromByte(data, index), (Vector3{1, 2.5f, -3}));
    EXPECT_THROW(ByteMapConverter::UnpackBoolFromByte(data, index), Error);
}

}    // namespace
