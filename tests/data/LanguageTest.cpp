#include "core/Language.h"
#include "core/ZQXLocalization.h"
#include "engine/system/Device.h"
#include "engine/system/Preferences.h"
#include "support/TestRun.h"

TEST(Language, FollowsTheDeviceAndFormatsItsWay)
{
    TestRun run;
    struct Case {
        SystemLanguage device;
        const char *language, *ok, *million, *first, *third;
    };
    for (const Case& c : {Case{SystemLanguage::English, "EN", "OK", "1,234,567", "1st", "3rd"},
                          Case{SystemLanguage::German, "DE", "OK", "1.234.567", "1.", "3."},
                          Case{SystemLanguage::Korean, "EN", "OK", "1,234,567", "1st", "3rd"},    // not allowed yet
                          Case{SystemLanguage::Portuguese, "EN", "OK", "1,234,567", "1st", "3rd"}}) { // the game has no such texts
        Preferences::DeleteAll();
        Device::Facts().language = c.device;
        Language::Restart();
        EXPECT_EQ(NameOf(Language::CurrentLanguage()), c.language);
        EXPECT_EQ(ZQXLocalization::Get("!!BUTTON_OK"), c.ok);
        EXPECT_EQ(ZQXLocalization::GetFormattedNumber(1234567), c.million);
        EXPECT_EQ(ZQXLocalization::GetOrdinalNumber(1), c.first);
        EXPECT_EQ(ZQXLocalization::GetOrdinalNumber(3), c.third);
        EXPECT_EQ(ZQXLocalization::Get("!!NO_SUCH_TEXT"), "!!NO_SUCH_TEXT");
    }
    EXPECT_EQ(Language::GetLocaleForPushNotify(), "pt_BR");
    Language::Restart();
}
