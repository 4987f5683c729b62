#include <gtest/gtest.h>

#include "engine/math/curve.h"
#include "engine/math/quaternion.h"

namespace {

TEST(Quaternion, EulerAnglesSurviveAndAnUprightPinThatHasSpunReadsAsUpright) {
    const Vector3 cases[] = {{0, 170, 0}, {3, 200, 357}, {350, 10, 40}, {80, 300, 100}};
    for (const Vector3 degrees : cases) {
        const Vector3 read = Quaternion::FromEuler(degrees).ToEuler();
        EXPECT_NEAR(read.X, degrees.X, 0.01f) << degrees;
        EXPECT_NEAR(read.Y, degrees.Y, 0.01f) << degrees;
        EXPECT_NEAR(read.Z, degrees.Z, 0.01f) << degrees;
    }
}

TEST(Quaternion, YawTurnsForwardToTheRightAndLookRotationAgrees) {
    const Vector3 turned = Quaternion::AngleAxis(90, Vector3::Up()) * Vector3::Forward();
    EXPECT_LT((turned - Vector3::Right()).Length(), 1e-5f);

    const Vector3 direction = Vector3{0.3f, -0.5f, 0.7f}.Normalized();
    EXPECT_LT((Quaternion::LookRotation(direction) * Vector3::Forward() - direction).Length(), 1e-5f);
}

TEST(Curve, PassesItsKeysAndHoldsItsEnds) {
    const Curve curve = Curve::Smooth({{0, 0}, {0.6f, 2}, {1, 1}});
    EXPECT_FLOAT_EQ(curve.At(-1), 0);
    EXPECT_FLOAT_EQ(curve.At(0.6f), 2);
    EXPECT_FLOAT_EQ(curve.At(5), 1);
    EXPECT_FLOAT_EQ(Curve::Linear(0, 0, 2, 4).At(0.5f), 1);
}

}    // namespace
