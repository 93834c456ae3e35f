/*
 * Draws textured quads into a small 32-bit picture in memory and checks the pixels, either against
 * values worked out beforehand or against a second drawing that must come out the same. The
 * fixture owns pixels, texels and the page that points to them; Draw blends one quad into pixels,
 * and what is there stays until a test fills it with kGround again. The last test goes through
 * PlainPicture, which reports the parts it had to repaint. Random quads come from a generator with
 * a fixed seed.
 */
#include "engine/render/Atlas.h"
#include "engine/render/PlainPicture.h"

#include <gtest/gtest.h>

#include <random>

static constexpr int kSide = 100;
static constexpr uint32_t kGround = 0xff102030;

struct RasterTest : testing::Test {
    std::vector<uint32_t> pixels = std::vector<uint32_t>(kSide * kSide, kGround), texels;
    CardPage page;
    std::mt19937 dice{7};

    RasterTest() : texels(64 * 48)
    {
        for (uint32_t& texel : texels) texel = dice();
        // The page holds a bare pointer into texels, so texels may be refilled but must not be
        // resized.
        page = {.pixels = texels.data(), .width = 64, .height = 48};
    }
    void Draw(const MeshVertex* quad, Blend blend = Blend::Normal, PixelRect clip = {0, 0, kSide, kSide})
    {
        Raster::Draw({pixels.data(), kSide}, clip, quad, page, blend);
    }
    void FillPage(uint32_t color) { std::ranges::fill(texels, color); }
    uint32_t At(int x, int y) const { return pixels[size_t(y * kSide + x)]; }
    float Dice(float least, float most) { return std::uniform_real_distribution<float>(least, most)(dice); }

    struct Quad {
        MeshVertex corners[4];
    };
    // Lower left, upper left, upper right, lower right, as meshes have them.
    static Quad Upright(const Rect& place, const Rect& part = {0, 0, 1, 1}, PaintColor color = {})
    {
        return {{{{place.x, place.Top()}, color, {part.x, part.Top()}}, {{place.x, place.y}, color, {part.x, part.y}},
            {{place.Right(), place.y}, color, {part.Right(), part.y}}, {{place.Right(), place.Top()}, color, {part.Right(), part.Top()}}}};
    }
    Quad AnyQuad()
    {
        // Whole numbers for position and size put the quads that are not turned exactly on pixel
        // edges. Starting anywhere from -20 up to 89, they can hang over each border.
        Quad quad = Upright({std::floor(Dice(-20, 90)), std::floor(Dice(-20, 90)), std::floor(Dice(1, 70)), std::floor(Dice(1, 70))},
            {Dice(0, 0.5f), Dice(0, 0.5f), Dice(0, 0.5f), Dice(0, 0.5f)}, {{Dice(0, 1), Dice(0, 1), Dice(0, 1), Dice(0, 1)}});
        const bool isTurned = dice() % 2, hasManyColors = dice() % 4 == 0;
        for (MeshVertex& corner : quad.corners) {
            if (isTurned) corner.position = corner.position + Vector2{Dice(-15, 15), Dice(-15, 15)};
            if (hasManyColors) corner.color.a = uint8_t(dice());
        }
        return quad;
    }
};

TEST_F(RasterTest, PixelsAreBlended)
{
    // Alpha 0x80 is 128/255, about 0.502. Normal gives red 255 × 0.502 + 16 × 0.498 = 136, or
    // 0x88; Add keeps the whole ground, 128 + 16 = 144, or 0x90. A premultiplied texel has its
    // colour scaled beforehand, so its 0x80 is added as it is.
    constexpr uint32_t kHalf = 0x80ff8000; // the ground is 0xff102030
    const struct {
        uint32_t texel;
        PaintColor tint;
        Blend blend;
        bool isPremultiplied;
        uint32_t expected;
    } cases[] = {
        {0xffff8000, {}, Blend::Normal, false, 0xffff8000}, {0x00ff8000, {}, Blend::Normal, false, kGround},
        {kHalf, {}, Blend::Normal, false, 0xff885018}, {kHalf, {{1, 0, 0, 1}}, Blend::Normal, false, 0xff881018},
        {0xffffffff, {{1, 0.5f, 0, 128 / 255.0f}}, Blend::Normal, false, 0xff885018}, {kHalf, {}, Blend::Add, false, 0xff906030},
        {0xffffffff, {}, Blend::Add, false, 0xffffffff}, {kHalf, {}, Blend::Opaque, false, kHalf},
        {0x80804000, {}, Blend::Normal, true, 0xff885018}, {0xff804000, {{1, 1, 1, 128 / 255.0f}}, Blend::Normal, true, 0xff483018},
        {0x00402010, {}, Blend::Normal, true, 0xff504040}, // light alone
    };
    for (const auto& c : cases) {
        FillPage(c.texel);
        page.premultiplied = c.isPremultiplied;
        Quad turned = Upright({10, 10, 40, 30}, {0.1f, 0.1f, 0.7f, 0.7f}, c.tint);
        for (MeshVertex& corner : turned.corners) corner.position.x += corner.position.y / 10;
        // Upright, upright with a part of no size, and slanted: the page has one colour, so all
        // three must give the same pixel.
        for (const Quad& quad :
            {Upright({10, 10, 43, 30}, {0, 0, 1, 1}, c.tint), Upright({10, 10, 43, 30}, {0.5f, 0.5f, 0, 0}, c.tint), turned}) {
            std::ranges::fill(pixels, kGround);
            Draw(quad.corners, c.blend);
            for (const auto [x, y] : {std::pair(20, 20), {37, 30}, {48, 38}}) { // among four, and what is left of them
                for (int shift = 0; shift < 32; shift += 8)
                    EXPECT_NEAR(int(At(x, y) >> shift & 255), int(c.expected >> shift & 255), 1)
                        << std::hex << c.texel << " gives " << At(x, y) << " in place of " << c.expected;
            }
        }
    }
}

TEST_F(RasterTest, TexelsThatFallOnPixelsAreCopied)
{
    // Full alpha makes Normal store the texel itself, so the comparison can be exact.
    for (uint32_t& texel : texels) texel |= 0xff000000;
    for (const int cut : {0, 3, 17}) { // at the left and above
        std::ranges::fill(pixels, kGround);
        const float c = float(cut);
        // Position and part are cut by the same amount, so texels keep their pixels: with 17, the
        // quad starts at (37, 47) and shows texel (17, 17) there.
        Draw(Upright({20 + c, 30 + c, 64 - c, 48 - c}, {c / 64, c / 48, 1 - c / 64, 1 - c / 48}).corners);
        int wrong = 0;
        for (int y = 0; y < kSide; y++)
            for (int x = 0; x < kSide; x++) {
                const bool isInside = x >= 20 + cut && x < 84 && y >= 30 + cut && y < 78;
                wrong += At(x, y) != (isInside ? texels[size_t((y - 30) * 64 + x - 20)] : kGround);
            }
        EXPECT_EQ(wrong, 0) << cut;
    }
}

TEST_F(RasterTest, NeighboursNeitherOverlapNorLeaveAGap)
{
    // Half-transparent white betrays both faults: a pixel drawn twice gets lighter, and one left
    // out keeps the ground.
    FillPage(0x80ffffff);
    constexpr int kCells = 9;
    // Neighbouring cells share these corners to the bit. Each is moved by at most 4 either way, so
    // the outer ones stay at 0 or below and at 100 or above, and the grid covers the picture.
    Vector2 corners[kCells + 1][kCells + 1];
    for (int row = 0; row <= kCells; row++)
        for (int column = 0; column <= kCells; column++)
            corners[row][column] = {float(column) * 12 - 4 + Dice(-4, 4), float(row) * 12 - 4 + Dice(-4, 4)};
    for (int row = 0; row < kCells; row++)
        for (int column = 0; column < kCells; column++) {
            Quad quad = Upright({}, {0, 0, 1, 1});
            quad.corners[0].position = corners[row + 1][column];
            quad.corners[1].position = corners[row][column];
            quad.corners[2].position = corners[row][column + 1];
            quad.corners[3].position = corners[row + 1][column + 1];
            Draw(quad.corners);
        }
    int wrong = 0;
    for (int y = 5; y < 95; y++)
        for (int x = 5; x < 95; x++) wrong += At(x, y) != At(50, 50);
    EXPECT_EQ(wrong, 0);
    // Without this, a picture in which nothing was drawn would pass.
    EXPECT_NE(At(50, 50), kGround);
}

TEST_F(RasterTest, TheClipChangesNothingWithinIt)
{
    for (int i = 0; i < 300; i++) {
        const Quad quad = AnyQuad();
        const Blend blend = Blend(dice() % 3);
        std::ranges::fill(pixels, kGround);
        Draw(quad.corners, blend);
        const std::vector<uint32_t> whole = std::exchange(pixels, std::vector<uint32_t>(kSide * kSide, kGround));
        // Twenty tiles of 25 by 20 cover the picture once; right and bottom are exclusive, or the
        // seams would be blended twice. Equality is exact, so the steps along a quad must not
        // depend on where the clip begins.
        for (int top = 0; top < kSide; top += 20)
            for (int left = 0; left < kSide; left += 25) Draw(quad.corners, blend, {left, top, left + 25, top + 20});
        ASSERT_EQ(pixels, whole) << i;
    }
}

// Corners that no picture has, and pages of a single row: nothing outside may be read or written.
TEST_F(RasterTest, SurvivesAnything)
{
    for (const auto [width, height] : {std::pair(64, 48), {1, 64 * 48}, {64 * 48, 1}, {2, 2}}) {
        page.width = width;
        page.height = height;
        for (int i = 0; i < 2000; i++) {
            Quad quad = AnyQuad();
            constexpr float kOdd[] = {0, -0.0f, 1e-30f, 1, -3, 1e5f, -1e9f, 3e38f, std::numeric_limits<float>::infinity(), NAN};
            MeshVertex& corner = quad.corners[dice() % 4];
            (dice() % 2 ? corner.uv.x : corner.position.y) = kOdd[dice() % std::size(kOdd)];
            Draw(quad.corners, Blend(dice() % 3), {10, 10, 90, 90});
        }
    }
    // x = 9 lies just left of the clip, and y = 90 just below it, as its bottom is exclusive.
    EXPECT_EQ(At(9, 50), kGround);
    EXPECT_EQ(At(50, 90), kGround);
}

TEST_F(RasterTest, OnlyWhatHasChangedIsDrawnAgain)
{
    constexpr int kWidth = 300, kHeight = 400;
    std::vector<Quad> quads;
    for (int i = 0; i < 200; i++) {
        quads.push_back(AnyQuad());
        const Vector2 way{Dice(0, 250), Dice(0, 350)};
        for (MeshVertex& corner : quads.back().corners) corner.position = corner.position + way;
    }
    const auto paint = [&](PlainPicture& picture) {
        const QuadMesh::Run run{&page, Blend::Normal, 4};
        std::vector<PaintItem> items;
        // The items point into quads, which is changed in place between calls, so equal addresses
        // do not mean equal contents.
        for (const Quad& quad : quads) items.push_back({quad.corners, &run, 1, 1});
        picture.Paint(items, {0, 0, 0, 1});
    };
    PlainPicture picture(kWidth, kHeight);
    paint(picture);
    paint(picture);
    EXPECT_TRUE(picture.GetChanged().empty());
    for (int i = 0; i < 50; i++) {
        const size_t one = dice() % quads.size(), other = dice() % quads.size();
        if (i % 3 == 0) std::swap(quads[one], quads[other]); // to the front, to the back
        else if (i % 3 == 1) quads[one].corners[0].color.r ^= 1;
        else quads.erase(quads.begin() + ptrdiff_t(one));
        paint(picture);
        int changed = 0;
        for (const PixelRect& part : picture.GetChanged()) changed += (part.right - part.left) * (part.bottom - part.top);
        // The areas of the parts are summed; repainting everything would give 120000, twice the
        // limit of 60000.
        EXPECT_LT(changed, kWidth * kHeight / 2);
        PlainPicture anew(kWidth, kHeight);
        paint(anew);
        ASSERT_TRUE(std::ranges::equal(picture.GetPixels(), anew.GetPixels())) << i;
    }
}
