#include "engine/render/Face.h"

#include "engine/render/Font.h"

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
