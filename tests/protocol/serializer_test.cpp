/*
 * Serializes a login with a nested token, reads it back as its own type and serializes the copy
 * again; equal bytes then cover the members that are not compared one by one.
 */
#include "protocol/serializer/serializer.h"

#include <gtest/gtest.h>

#include "protocol/messages/auth.h"

using namespace Shared::Messages;

TEST(Serializer, MessagesComeBackAsTheyWere) {
    const Ref<ISerializer> serializer = ISerializer::Create();
    auto login = Make<AuthMessageRequest>();
    login->Version = "1.0";
    login->AuthTokens = {Make<AuthToken>()};

    const std::vector<std::uint8_t> bytes = serializer->Serialize(login);
    const auto back = serializer->Deserialize(bytes).As<AuthMessageRequest>();

    ASSERT_TRUE(back);
    EXPECT_EQ(back->Version, "1.0");
    EXPECT_EQ(back->RequestId, -1);
    EXPECT_EQ(serializer->Serialize(back), bytes);
}
