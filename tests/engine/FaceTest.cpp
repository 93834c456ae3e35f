/*
 * Draws glyphs through Face and checks where they land and what their pixels hold. GetGlyph
 * returns a place, relative to the text, and an area on an atlas page; the first test compares
 * places, the second reads the page's pixels as well.
 */
#include "engine/render/Face.h"

#include "engine/render/Atlas.h"
#include "engine/render/Font.h"
#include "engine/render/Painter.h"

#include <gtest/gtest.h>

TEST(Face, CapitalsWithAccentsStandOnTheBaseLine)
{
    const Face& face = FaceFor(Font::Default()->GetLook(), true, false, U'Ä');
    for (const int size : {20, 100}) {
        for (const int outline : {0, 8}) {
            const Rect plain = face.GetGlyph(U'A', size, 0, outline).place, accented = face.GetGlyph(U'Ä', size, 0, outline).place;
            EXPECT_NEAR(accented.y, plain.y, 1) << size << " " << outline;
            EXPECT_GT(accented.height, plain.height);
        }
    }
}

TEST(Face, EmojiAreAsOpaqueInEachSize)
{
    Painter::Open();
    const Face& face = FaceFor(Font::Default()->GetLook(), false, false, U'😀');
    for (const int size : {20, 38, 47, 120, 200}) {
        const Glyph& glyph = face.GetGlyph(U'😀', size, 0);
        ASSERT_TRUE(glyph.area.page && glyph.area.page->pixels);
        EXPECT_NEAR(glyph.place.height, float(size), float(size) * 0.15f);
        const CardPage& page = *glyph.area.page;
        // Walks the middle row from 30% to 70% of the glyph's width. At turns that into a fraction
        // of the page, which times width and height gives column and row; the top eight bits of a
        // pixel are its alpha.
        for (float part = 0.3f; part < 0.7f; part += 0.01f) {
            const Vector2 at = glyph.area.At({part, 0.5f});
            const uint32_t pixel = page.pixels[size_t(at.y * float(page.height)) * size_t(page.width) + size_t(at.x * float(page.width))];
            EXPECT_EQ(pixel >> 24, 255u) << size << " " << part;
        }
    }
}
