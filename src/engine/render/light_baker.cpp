#include "engine/render/light_baker.h"

#include <algorithm>
#include <cmath>
#include <numeric>
#include <random>

#include "engine/render/in_parallel.h"

namespace Engine {

namespace {

constexpr float FoldedEdge = 0.484375f;    // keeps a seam of half a pixel in a picture of 32
constexpr int Bounces = 4;

float DrawShare(std::minstd_rand& chance) { return float(chance() - 1) / float(std::minstd_rand::max()); }

Vector3 ToLight(Color color) { return {color.R * color.R, color.G * color.G, color.B * color.B}; }

std::uint32_t PackLight(Vector3 light) {
    // Up to 1 as it is; lamps are bent towards the most that a picture can hold.
    const auto part = [](float value) {
        const float bent = value <= 1 ? value : 1 + 3 * (1 - std::exp(-(value - 1) / 3));
        return int(std::sqrt(std::clamp(bent / 4, 0.0f, 1.0f)) * 255 + 0.5f);
    };
    return Picture::Pack(part(light.X), part(light.Y), part(light.Z), 255);
}

/// Rare bright paths would leave grains that no smoothing takes away.
Vector3 Tamed(Vector3 light, float limit) {
    const float most = std::max({light.X, light.Y, light.Z});
    return most > limit ? light * (limit / most) : light;
}

/// Takes the last grain away.
std::vector<Vector3> Smoothed(const std::vector<Vector3>& light, int columns, int rows) {
    std::vector<Vector3> smooth(light.size());
    for (int row = 0; row < rows; ++row)
        for (int column = 0; column < columns; ++column) {
            Vector3 sum;
            float weights = 0;
            for (int y = std::max(row - 1, 0); y <= std::min(row + 1, rows - 1); ++y)
                for (int x = std::max(column - 1, 0); x <= std::min(column + 1, columns - 1); ++x) {
                    const float weight = (x == column ? 2.0f : 1.0f) * (y == row ? 2.0f : 1.0f);
                    sum += light[std::size_t(y) * columns + x] * weight;
                    weights += weight;
                }
            smooth[std::size_t(row) * columns + column] = sum / weights;
        }
    return smooth;
}

}    // namespace

Vector3 Unfold(Vector2 point) {
    const Vector2 p = (point - Vector2{0.5f, 0.5f}) / FoldedEdge;
    const float x = Clamp(p.X, -1, 1), z = Clamp(p.Y, -1, 1);
    const float y = 1 - std::abs(x) - std::abs(z);
    if (y >= 0) return Vector3{x, y, z}.Normalized();
    return Vector3{(1 - std::abs(z)) * (x >= 0 ? 1.0f : -1.0f), y, (1 - std::abs(x)) * (z >= 0 ? 1.0f : -1.0f)}
        .Normalized();
}

Vector2 Fold(Vector3 d) {
    d = d / (std::abs(d.X) + std::abs(d.Y) + std::abs(d.Z));
    Vector2 flat{d.X, d.Z};
    if (d.Y < 0)
        flat = {(1 - std::abs(d.Z)) * (d.X >= 0 ? 1.0f : -1.0f), (1 - std::abs(d.X)) * (d.Z >= 0 ? 1.0f : -1.0f)};
    return flat * FoldedEdge + Vector2{0.5f, 0.5f};
}

LightPlan::LightPlan(std::vector<LitPatch> patches, int pictureWidth)
    : _patches(std::move(patches)), _width(pictureWidth) {
    for (LitPatch& patch : _patches) {
        const auto points = [&](Vector3 side) {
            return std::clamp(int(std::lround(side.Length() / patch.Grain)) + 1, 2, _width);
        };
        patch.Columns = points(patch.Right);
        patch.Rows = points(patch.Up);
    }
    // Rows of patches, the tallest first.
    std::vector<std::size_t> order(_patches.size());
    std::iota(order.begin(), order.end(), std::size_t(0));
    std::ranges::stable_sort(order, std::greater{}, [&](std::size_t i) { return _patches[i].Rows; });
    int x = 0, y = 0, rowHeight = 0;
    for (const std::size_t i : order) {
        LitPatch& patch = _patches[i];
        if (x + patch.Columns > _width) {
            x = 0;
            y += rowHeight;
            rowHeight = 0;
        }
        patch.X = x;
        patch.Y = y;
        x += patch.Columns;
        rowHeight = std::max(rowHeight, patch.Rows);
    }
    _height = y + rowHeight;
}

void LightPlan::AddTo(Mesh& mesh) const {
    for (const LitPatch& patch : _patches) {
        const std::size_t first = mesh.Vertices.size();
        AddPatch(mesh, patch.Corner, patch.Right, patch.Up, patch.Surface, patch.Uv, PackColor(patch.Tint));
        const float left = (patch.X + 0.5f) / _width, right = (patch.X + patch.Columns - 0.5f) / _width,
                    top = (patch.Y + 0.5f) / _height, bottom = (patch.Y + patch.Rows - 0.5f) / _height;
        const Vector2 corners[] = {{left, bottom}, {right, bottom}, {right, top}, {left, top}};
        for (int corner = 0; corner < 4; ++corner) mesh.Vertices[first + corner].LightUv = corners[corner];
    }
}

/// The patches in a tree of boxes, and the paths of light between them.
struct LightBaker::Impl {
    struct Hit {
        const LitPatch* Patch = nullptr;
        float Distance = 1e9f, Along = 0, Upwards = 0;    // 0…1 on the patch
    };
    struct Branch {
        Vector3 Low, High;
        int First = 0, Count = 0;    // patches of a leaf
        int Other = 0;               // the second branch; the first one follows this
    };
    struct Prepared {
        const LitPatch* Patch;
        Vector3 Normal, Along, Upwards;    // scaled so that a product gives 0…1
    };

    const LightPlan& Plan;
    std::vector<Prepared> Patches;
    std::vector<Branch> Tree;
    std::vector<const LitPatch*> Lamps;
    std::vector<float> LampShares;    // summed up, by area and strength

    explicit Impl(const LightPlan& plan) : Plan(plan) {
        float sum = 0;
        for (const LitPatch& patch : plan.Patches()) {
            Patches.push_back({&patch, patch.Front(), patch.Right / patch.Right.SquaredLength(),
                               patch.Up / patch.Up.SquaredLength()});
            if (patch.Paint) patch.Paint->NeedPixels();
            if (patch.Glow <= 0) continue;
            sum += patch.Glow * AreaOf(patch);
            Lamps.push_back(&patch);
            LampShares.push_back(sum);
        }
        for (float& share : LampShares) share /= sum;
        Split(0, int(Patches.size()));
    }

    static float AreaOf(const LitPatch& patch) { return Cross(patch.Up, patch.Right).Length(); }

    void Split(int first, int count) {
        const int at = int(Tree.size());
        Tree.push_back({{1e9f, 1e9f, 1e9f}, {-1e9f, -1e9f, -1e9f}, first, count});
        for (int i = first; i < first + count; ++i) {
            const LitPatch& patch = *Patches[i].Patch;
            for (const Vector3 corner : {patch.Corner, patch.Corner + patch.Right, patch.Corner + patch.Up,
                                         patch.Corner + patch.Right + patch.Up}) {
                Branch& box = Tree[at];
                box.Low = {std::min(box.Low.X, corner.X - 1e-4f), std::min(box.Low.Y, corner.Y - 1e-4f),
                           std::min(box.Low.Z, corner.Z - 1e-4f)};
                box.High = {std::max(box.High.X, corner.X + 1e-4f), std::max(box.High.Y, corner.Y + 1e-4f),
                            std::max(box.High.Z, corner.Z + 1e-4f)};
            }
        }
        if (count <= 4) return;

        const Vector3 size = Tree[at].High - Tree[at].Low;
        const auto middle = [&](const Prepared& p) {
            const Vector3 center = p.Patch->Corner + (p.Patch->Right + p.Patch->Up) * 0.5f;
            return size.X >= size.Y && size.X >= size.Z ? center.X : size.Y >= size.Z ? center.Y : center.Z;
        };
        const auto begin = Patches.begin() + first;
        std::nth_element(begin, begin + count / 2, begin + count,
                         [&](const Prepared& a, const Prepared& b) { return middle(a) < middle(b); });
        Tree[at].Count = 0;
        Split(first, count / 2);
        Tree[at].Other = int(Tree.size());
        Split(first + count / 2, count - count / 2);
    }

    Hit Cast(const Ray& ray, float reach = 1e9f) const {
        Hit hit;
        hit.Distance = reach;
        const Vector3 inverse{1 / ray.Direction.X, 1 / ray.Direction.Y, 1 / ray.Direction.Z};
        int waiting[64], depth = 0;
        waiting[depth++] = 0;
        while (depth > 0) {
            const int at = waiting[--depth];
            const Branch& branch = Tree[at];
            const Vector3 a = (branch.Low - ray.Origin) * inverse, b = (branch.High - ray.Origin) * inverse;
            const float enter = std::max({std::min(a.X, b.X), std::min(a.Y, b.Y), std::min(a.Z, b.Z), 0.0f});
            const float leave = std::min({std::max(a.X, b.X), std::max(a.Y, b.Y), std::max(a.Z, b.Z), hit.Distance});
            if (enter > leave) continue;
            if (branch.Count == 0) {
                waiting[depth++] = branch.Other;
                waiting[depth++] = at + 1;
                continue;
            }
            for (int i = branch.First; i < branch.First + branch.Count; ++i) Meet(Patches[i], ray, hit);
        }
        return hit;
    }

    static void Meet(const Prepared& p, const Ray& ray, Hit& hit) {
        const float slope = Dot(p.Normal, ray.Direction);
        if (slope >= 0) return;    // from behind
        const float distance = Dot(p.Patch->Corner - ray.Origin, p.Normal) / slope;
        if (distance <= 1e-4f || distance >= hit.Distance) return;
        const Vector3 on = ray.At(distance) - p.Patch->Corner;
        const float along = Dot(on, p.Along), upwards = Dot(on, p.Upwards);
        if (along < 0 || along > 1 || upwards < 0 || upwards > 1) return;
        hit = {p.Patch, distance, along, upwards};
    }

    static Vector3 PaintAt(const LitPatch& patch, float along, float upwards) {
        Vector3 light = ToLight(patch.Tint);
        if (!patch.Paint) return light;
        const Picture& picture = *patch.Paint;
        float u = Lerp(patch.Uv.Min.X, patch.Uv.Max.X, along), v = Lerp(patch.Uv.Max.Y, patch.Uv.Min.Y, upwards);
        u -= std::floor(u);
        v -= std::floor(v);
        const int x = std::min(int(u * picture.Width), picture.Width - 1),
                  y = std::min(int(v * picture.Height), picture.Height - 1);
        return light * ToLight(UnpackColor(picture.Pixels[std::size_t(y) * picture.Width + x]));
    }

    static Vector3 Scatter(Vector3 normal, std::minstd_rand& chance) {
        const float z = DrawShare(chance) * 2 - 1, angle = DrawShare(chance) * 2 * float(M_PI);
        const float ring = std::sqrt(std::max(0.0f, 1 - z * z));
        const Vector3 way = normal * 1.0001f + Vector3{ring * std::cos(angle), ring * std::sin(angle), z};
        return way.Normalized();
    }

    /// Near lamps that face the point are drawn more often; each keeps a chance.
    std::vector<float> SharesFor(Vector3 point, Vector3 normal) const {
        std::vector<float> shares;
        float sum = 0;
        for (const LitPatch* lamp : Lamps) {
            const Vector3 way = lamp->Corner + (lamp->Right + lamp->Up) * 0.5f - point;
            const float distance = std::max(way.Length(), 0.1f), reach = AreaOf(*lamp) / (distance * distance);
            const float leaving = std::max(0.05f, -Dot(way, lamp->Front()) / distance),
                        arriving = std::max(0.05f, Dot(way, normal) / distance);
            sum += lamp->Glow * leaving * arriving * std::min(reach, 1.0f);
            shares.push_back(sum);
        }
        for (float& share : shares) share /= sum;
        return shares;
    }

    /// What one lamp, drawn by chance, sends to a point: the mean over many draws is the light of all.
    Vector3 FromLamps(Vector3 point, Vector3 normal, const std::vector<float>& shares, std::minstd_rand& chance) const {
        const auto chosen = std::ranges::lower_bound(shares, DrawShare(chance));
        const std::size_t i = std::min(std::size_t(chosen - shares.begin()), Lamps.size() - 1);
        const LitPatch& lamp = *Lamps[i];
        const float share = shares[i] - (i ? shares[i - 1] : 0);
        const float along = DrawShare(chance), upwards = DrawShare(chance);
        const Vector3 way = lamp.Corner + lamp.Right * along + lamp.Up * upwards - point;
        const float distance = way.Length();
        const Vector3 direction = way / distance;
        const float leaving = -Dot(direction, lamp.Front()), arriving = Dot(direction, normal);
        if (leaving <= 0 || arriving <= 0) return {};
        if (Cast({point, direction}, distance * 0.999f).Patch) return {};
        const float near = std::max(distance * distance, 0.01f);
        return PaintAt(lamp, along, upwards) *
               (lamp.Glow * leaving * arriving * AreaOf(lamp) / (near * float(M_PI) * share));
    }

    /// The light that comes back along a ray.
    Vector3 Follow(Ray ray, std::minstd_rand& chance, bool countsLamps) const {
        Vector3 sum, share = Vector3::One();
        for (int bounce = 0; bounce < Bounces; ++bounce) {
            const Hit hit = Cast(ray);
            if (!hit.Patch) break;
            const Vector3 paint = PaintAt(*hit.Patch, hit.Along, hit.Upwards);
            if (countsLamps) sum += share * paint * hit.Patch->Glow;
            countsLamps = false;    // from here on FromLamps does
            const Vector3 normal = hit.Patch->Front(), point = ray.At(hit.Distance) + normal * 1e-3f;
            share = share * paint;
            sum += share * Tamed(FromLamps(point, normal, LampShares, chance), 10);
            ray = {point, Scatter(normal, chance)};
        }
        return sum;
    }

    Vector3 LightOn(const LitPatch& patch, float along, float upwards, int paths, std::minstd_rand& chance) const {
        const Vector3 normal = patch.Front();
        const Vector3 point = patch.Corner + patch.Right * along + patch.Up * upwards + normal * 2e-3f;
        const std::vector<float> shares = SharesFor(point, normal);
        Vector3 sum;
        for (int path = 0; path < paths; ++path) {
            sum += Tamed(FromLamps(point, normal, shares, chance), 100);
            sum += Follow({point, Scatter(normal, chance)}, chance, false);
        }
        return sum / float(paths) + Vector3::One() * std::min(patch.Glow, 1.0f);    // lamps show their own colour
    }
};

LightBaker::LightBaker(const LightPlan& plan) : _impl(std::make_unique<Impl>(plan)) {}
LightBaker::~LightBaker() = default;

Ref<Picture> LightBaker::BakePatches(const Quality& quality) const {
    const LightPlan& plan = _impl->Plan;
    auto picture = Make<Picture>("light", plan.PictureWidth(), plan.PictureHeight());
    picture->Pixels.assign(std::size_t(picture->Width) * picture->Height, Picture::Pack(0, 0, 0, 255));
    InParallel(int(plan.Patches().size()), quality.Threads, [&](int index) {
        const LitPatch& patch = plan.Patches()[index];
        std::minstd_rand chance(unsigned(index) * 7919 + 1);
        std::vector<Vector3> light(std::size_t(patch.Columns) * patch.Rows);
        for (int row = 0; row < patch.Rows; ++row)
            for (int column = 0; column < patch.Columns; ++column) {
                // Points on an edge would lie inside the neighbours.
                const float along = Clamp(float(column) / (patch.Columns - 1), 0.01f, 0.99f),
                            upwards = Clamp(1 - float(row) / (patch.Rows - 1), 0.01f, 0.99f);
                light[std::size_t(row) * patch.Columns + column] =
                    _impl->LightOn(patch, along, upwards, quality.PathsPerPoint, chance);
            }
        for (int pass = 0; pass < 2; ++pass) light = Smoothed(light, patch.Columns, patch.Rows);
        for (int row = 0; row < patch.Rows; ++row)
            for (int column = 0; column < patch.Columns; ++column)
                picture->Pixels[std::size_t(patch.Y + row) * picture->Width + patch.X + column] =
                    PackLight(light[std::size_t(row) * patch.Columns + column]);
    });
    return picture;
}

Ref<Picture> LightBaker::BakeView(Vector3 from, int size, const Quality& quality) const {
    auto picture = Make<Picture>("view", size, size);
    picture->Pixels.resize(std::size_t(size) * size);
    InParallel(size, quality.Threads, [&](int row) {
        std::minstd_rand chance(unsigned(row) * 7919 + 1);
        for (int column = 0; column < size; ++column) {
            Vector3 sum;
            for (int path = 0; path < quality.PathsPerPoint; ++path) {
                const Vector2 point{(column + DrawShare(chance)) / size, (row + DrawShare(chance)) / size};
                sum += _impl->Follow({from, Unfold(point)}, chance, true);
            }
            picture->Pixels[std::size_t(row) * size + column] = PackLight(sum / float(quality.PathsPerPoint));
        }
    });
    return picture;
}

Ref<Picture> LightBaker::Soften(const Picture& view, int size, float gloss) {
    constexpr float Faintest = 0.002f;
    const float least = std::pow(Faintest, 1 / gloss);
    auto picture = Make<Picture>("light around", size, size);
    picture->Pixels.resize(std::size_t(size) * size);
    struct Seen {
        Vector3 Way, Light;
        float Extent;
    };
    std::vector<Seen> seen;
    for (int y = 0; y < view.Height; ++y)
        for (int x = 0; x < view.Width; ++x) {
            const Vector3 way = Unfold({(x + 0.5f) / view.Width, (y + 0.5f) / view.Height});
            const float spread = std::abs(way.X) + std::abs(way.Y) + std::abs(way.Z);
            seen.push_back({way, ToLight(UnpackColor(view.Pixels[std::size_t(y) * view.Width + x])) * 4,
                            spread * spread * spread});
        }
    for (int y = 0; y < size; ++y)
        for (int x = 0; x < size; ++x) {
            const Vector3 facing = Unfold({(x + 0.5f) / size, (y + 0.5f) / size});
            Vector3 sum;
            float weights = 0;
            for (const Seen& ray : seen) {
                const float towards = Dot(facing, ray.Way);
                if (towards < least) continue;
                const float weight = (gloss == 1 ? towards : std::pow(towards, gloss)) * ray.Extent;
                sum += ray.Light * weight;
                weights += weight;
            }
            picture->Pixels[std::size_t(y) * size + x] = PackLight(sum / weights);
        }
    return picture;
}

}    // namespace Engine
