/*
 * Shapes lumps of clay, turns them into triangles with AddTo and checks what must hold for the
 * whole mesh: no holes, front sides outwards, no jump in the picture, and fewer triangles where a
 * neighbour covers them.
 */
#include "engine/render/clay.h"

#include <gtest/gtest.h>

#include <cmath>
#include <map>

using Engine::Clay;

namespace {

std::size_t TrianglesIn(const Mesh& mesh) { return mesh.Parts.empty() ? 0 : mesh.Parts[0].size() / 3; }

/// Both sides of each edge look the same way: nowhere does one see through.
void ExpectClosed(const Mesh& mesh) {
    // Counts each edge by its direction. Triangle 0, 1, 2 gives 0-1, 1-2 and 2-0, and the
    // neighbour across the first edge must bring 1-0.
    std::map<std::pair<std::uint32_t, std::uint32_t>, int> edges;
    const auto& corners = mesh.Parts.at(0);
    for (std::size_t i = 0; i < corners.size(); i += 3)
        for (int k = 0; k < 3; ++k) ++edges[{corners[i + k], corners[i + (k + 1) % 3]}];
    // Looking up a missing opposite edge inserts it with a count of 0, which fails the comparison.
    // Inserting into a std::map leaves the running loop's iterators valid.
    for (const auto& [edge, count] : edges)
        EXPECT_EQ(count, edges[std::pair(edge.second, edge.first)]) << "a hole beside corner " << edge.first;
}

}    // namespace

TEST(Clay, IsClosedAndLooksOutwards) {
    // Two lumps that flow together, cut flat below.
    Clay clay(0.03f);
    clay.Egg({0, 0, 0}, {0.1f, 0.12f, 0.08f}).Roll({0, 0.1f, 0}, 0.04f, {0.05f, 0.2f, 0}, 0.03f);
    clay.CutFlat({0, -0.06f, 0}, {0, -1, 0});
    Mesh mesh("lump");
    clay.AddTo(mesh, {.Cell = 0.015f});
    ASSERT_GT(TrianglesIn(mesh), 200u);
    ExpectClosed(mesh);

    const auto& corners = mesh.Parts[0];
    for (std::size_t i = 0; i < corners.size(); i += 3) {
        const auto &a = mesh.Vertices[corners[i]], &b = mesh.Vertices[corners[i + 1]],
                   &c = mesh.Vertices[corners[i + 2]];
        // The product takes c before b because of the order in which the corners run, and so
        // points to the front side. Zero is allowed for triangles without area.
        EXPECT_GE(Dot(Cross(c.Position - a.Position, b.Position - a.Position), a.Normal + b.Normal + c.Normal), 0);
    }
    for (const auto& vertex : mesh.Vertices) {
        // On the surface the distance is 0; a third of a cell is granted as error, and the same
        // below the cut at -0.06.
        EXPECT_LT(std::abs(clay.Distance(vertex.Position)), 0.005f);
        EXPECT_GT(vertex.Position.Y, -0.065f);
    }
}

TEST(Clay, IsClosedWhereItIsThinnerThanTheMeshIsFine) {
    Clay peak;
    // The egg's smallest size, 0.014, is no larger than the cell of the mesh.
    peak.Egg({0, 0.285f, 0.17f}, {0.125f, 0.014f, 0.115f}, {10, 0, 0});
    Mesh mesh("peak of a cap");
    peak.AddTo(mesh, {.Cell = 0.014f});
    ASSERT_GT(TrianglesIn(mesh), 200u);
    ExpectClosed(mesh);
}

TEST(Clay, PictureRunsOnceAroundWithoutAJump) {
    Clay ball;
    ball.Egg({}, {0.1f, 0.1f, 0.1f});
    Mesh mesh("ball");
    // The angle runs from -pi to pi, so U goes from 0 to 1 and jumps back behind the ball.
    ball.AddTo(mesh, {.Cell = 0.02f, .UvOf = [](Vector3 at) {
                          return Vector2{0.5f + std::atan2(at.X, at.Z) / (2 * float(M_PI)), at.Y};
                      }});
    const auto& corners = mesh.Parts.at(0);
    for (std::size_t i = 0; i < corners.size(); i += 3)
        for (int k = 0; k < 3; ++k) {
            const auto &a = mesh.Vertices[corners[i + k]], &b = mesh.Vertices[corners[i + (k + 1) % 3]];
            // A triangle across the seam with U of 0.98 and 0.02 would squeeze nearly the whole
            // picture into itself; their difference of 0.96 would fail here.
            EXPECT_LE(std::abs(a.Uv.X - b.Uv.X), 0.5f);
        }
}

TEST(Clay, LeavesOutWhatNeighboursHide) {
    Clay arm, sleeve;
    arm.Roll({0, 0, 0}, 0.04f, {0, -0.3f, 0}, 0.04f);
    sleeve.Roll({0, 0, 0}, 0.06f, {0, -0.15f, 0}, 0.06f);
    Mesh bare("bare"), dressed("dressed");
    arm.AddTo(bare, {});
    // The sleeve is thicker than the arm and covers the upper 0.15 of its 0.3, so roughly half of
    // the triangles should remain.
    arm.AddTo(dressed, {.Beside = {&sleeve}});
    EXPECT_LT(TrianglesIn(dressed), TrianglesIn(bare) * 3 / 4);
    EXPECT_GT(TrianglesIn(dressed), TrianglesIn(bare) / 4);
}
