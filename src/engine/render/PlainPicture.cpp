#include "engine/render/PlainPicture.h"

#include "engine/core/Worker.h"
#include "engine/render/Atlas.h"

#include <bit>
#include <cstring>
#include <thread>

static constexpr int kTile = 32; // pixels a side

namespace {
struct Piece {
    const MeshVertex* quad;
    const CardPage* page;
    PixelRect around;
    Blend blend;
    bool isOpaque;
};

// Threads take the parts of a picture one by one, until none is left.
class PaintingWork : public ThreadWork {
public:
    explicit PaintingWork(std::function<void()> work) : m_work(std::move(work)) {}

private:
    void Work() override { m_work(); }
    void Deliver() override {}
    std::function<void()> m_work;
};
} // namespace

static std::vector<std::vector<Piece>> s_rows; // what lies on each row of tiles, from the back to the front

static uint64_t MixLooks(uint64_t a, uint64_t b)
{
    a = (a ^ b) * 0x9e3779b97f4a7c15;
    return a ^ a >> 32;
}

static uint64_t LookOf(const MeshVertex* quad, const QuadMesh::Run& run)
{
    uint64_t words[4 * sizeof(MeshVertex) / 8], one = run.page->version * 4 + uint64_t(run.blend),
                                                other = std::bit_cast<uintptr_t>(run.page);
    std::memcpy(words, quad, sizeof words);
    for (size_t i = 0; i < std::size(words); i += 2) { // two chains at once
        one = MixLooks(one, words[i]);
        other = MixLooks(other, words[i + 1]);
    }
    return MixLooks(one, other);
}

PlainPicture::PlainPicture(int width, int height)
    : m_width(width),
      m_height(height),
      m_pixels(size_t(width) * size_t(height)),
      m_looks(size_t((width + kTile - 1) / kTile) * size_t((height + kTile - 1) / kTile))
{
}

void PlainPicture::Paint(const std::vector<PaintItem>& items, const Color& background)
{
    const int columns = (m_width + kTile - 1) / kTile, rows = (m_height + kTile - 1) / kTile;
    const PaintColor ground(background);
    m_background = uint32_t(ground.a) << 24 | uint32_t(ground.r) << 16 | uint32_t(ground.g) << 8 | ground.b;
    static std::vector<uint64_t> looks;
    looks.assign(m_looks.size(), MixLooks(m_background, Atlas::Generation()) | 1);
    if (s_rows.size() < size_t(rows)) s_rows.resize(size_t(rows));
    for (std::vector<Piece>& row : s_rows) row.clear();

    for (const PaintItem& item : items) {
        uint32_t first = 0;
        for (const QuadMesh::Run& run : std::span(item.runs, item.runCount)) {
            for (; first < run.end; first += 4) {
                const MeshVertex* quad = item.vertices + first;
                const PixelRect around = Raster::Around(quad).Cut({0, 0, m_width, m_height});
                if (around.IsEmpty()) continue;
                const bool isLarge = around.right - around.left >= kTile && around.bottom - around.top >= kTile;
                const Piece piece{quad, run.page, around, run.blend, isLarge && Raster::IsOpaque(quad, *run.page, run.blend)};
                const uint64_t look = LookOf(quad, run);
                const int firstColumn = around.left / kTile, lastColumn = (around.right - 1) / kTile;
                for (int row = around.top / kTile; row <= (around.bottom - 1) / kTile; row++) {
                    s_rows[size_t(row)].push_back(piece);
                    uint64_t* const tiles = &looks[size_t(row) * columns];
                    for (int column = firstColumn; column <= lastColumn; column++) tiles[column] = MixLooks(tiles[column], look);
                }
            }
        }
    }
    FindChanges(looks);

    // Few pixels are drawn before another thread has woken up.
    constexpr int64_t kWorthSharing = 60'000;
    int64_t pixels = 0;
    for (const PixelRect& part : m_changed) pixels += int64_t(part.right - part.left) * (part.bottom - part.top);
    std::atomic<size_t> next = 0;
    const auto drawParts = [&] {
        for (size_t i; (i = next++) < m_changed.size();) Draw(m_changed[i]);
    };
    static const int helpers = std::clamp(int(std::thread::hardware_concurrency()) - 1, 0, 3);
    static Worker& threads = *new Worker("painter", std::max(helpers, 1));
    std::vector<std::shared_ptr<PaintingWork>> shares;
    for (int i = 0; i < helpers && pixels > kWorthSharing; i++) threads.Add(shares.emplace_back(std::make_shared<PaintingWork>(drawParts)));
    drawParts();
    for (const auto& share : shares) share->DoNow(); // waits for those that have begun, and takes the others back
}

void PlainPicture::FindChanges(const std::vector<uint64_t>& looks)
{
    m_changed.clear();
    const int columns = (m_width + kTile - 1) / kTile;
    for (size_t i = 0; i < looks.size(); i++) {
        if (std::exchange(m_looks[i], looks[i]) == looks[i]) continue;
        const int left = int(i) % columns * kTile, top = int(i) / columns * kTile;
        const PixelRect tile{left, top, std::min(left + kTile, m_width), std::min(top + kTile, m_height)};
        if (!m_changed.empty() && m_changed.back().top == top && m_changed.back().right == left) m_changed.back().right = tile.right;
        else m_changed.push_back(tile);
    }
}

// A part of one row of tiles.
void PlainPicture::Draw(const PixelRect& part)
{
    const std::vector<Piece>& pieces = s_rows[size_t(part.top / kTile)];
    size_t first = pieces.size(); // the last that hides all below it
    while (first > 0 && !(pieces[first - 1].isOpaque && pieces[first - 1].around.Contains(part))) first--;
    if (first > 0) first--;
    else
        for (int y = part.top; y < part.bottom; y++) {
            uint32_t* const row = m_pixels.Get() + size_t(y) * size_t(m_width);
            std::fill(row + part.left, row + part.right, m_background);
        }
    for (; first < pieces.size(); first++) {
        const Piece& piece = pieces[first];
        if (piece.around.Meets(part)) Raster::Draw({m_pixels.Get(), m_width}, part, piece.quad, *piece.page, piece.blend);
    }
}
