#include "engine/ui/shared_pictures.h"

#include <algorithm>
#include <stdexcept>

#include "engine/core/log.h"

namespace Engine {

namespace {

constexpr int PageSize = 1024;

/// Fills a picture in rows from the top; each row is as high as its highest entry.
class Page {
public:
    explicit Page(int number) : _picture(Make<Picture>(Join("shared ", number), PageSize, PageSize)) {
        _picture->Pixels.assign(std::size_t(PageSize) * PageSize, Picture::Pack(255, 255, 255, 0));
    }

    bool Add(int width, int height, const std::vector<std::uint32_t>& pixels, SharedPictures::Place& place) {
        if (_x + width + 1 > PageSize) {
            _y += _rowHeight + 1;
            _x = 1;
            _rowHeight = 0;
        }
        if (_y + height + 1 > PageSize || width + 2 > PageSize) return false;

        for (int row = 0; row < height; ++row)
            std::copy_n(pixels.begin() + std::ptrdiff_t(row) * width, width,
                        _picture->Pixels.begin() + std::ptrdiff_t(_y + row) * PageSize + _x);
        place = {_picture, Rect::FromSize({float(_x), float(_y)}, {float(width), float(height)})};
        _x += width + 1;
        _rowHeight = std::max(_rowHeight, height);
        ++_picture->Version;
        return true;
    }

private:
    Ref<Picture> _picture;
    int _x = 1, _y = 1, _rowHeight = 0;
};

}    // namespace

SharedPictures::Place SharedPictures::Add(int width, int height, const std::vector<std::uint32_t>& pixels) {
    constexpr int Low = 100;
    static std::vector<Page> lowPages, highPages;    // a letter beside a plate would leave the room above it empty
    std::vector<Page>& pages = height <= Low ? lowPages : highPages;
    Place place;
    if (!pages.empty() && pages.back().Add(width, height, pixels, place)) return place;

    pages.emplace_back(int(lowPages.size() + highPages.size()));
    if (!pages.back().Add(width, height, pixels, place)) throw std::logic_error("a shared picture is too large");
    return place;
}

const SharedPictures::Place& SharedPictures::White() {
    static const Place spot = [] {
        Place place = Add(4, 4, std::vector<std::uint32_t>(16, 0xffffffff));
        place.Area = {place.Area.Min + Vector2{1.5f, 1.5f}, place.Area.Max - Vector2{1.5f, 1.5f}};
        return place;
    }();
    return spot;
}

}    // namespace Engine
