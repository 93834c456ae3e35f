/*
 * These tests check which language the game picks and what follows from it: texts, number forms,
 * the size of a label and localized pictures. A test chooses the language either by changing the
 * device facts and calling Restart, or by SetDeviceLanguageCache followed by ReloadLanguage. The
 * tests built on the Texts fixture also write a zip with a table of texts into the cache and load
 * it, as a download would. Language, table and open zips are shared by the whole process, so a
 * test that changes them resets them before the next one runs.
 */
#include "core/Language.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/LocalizedAsset.h"
#include "core/ZQXLocalization.h"
#include "core/ZQXLocalizedString.h"
#include "data/LocalizationData.h"
#include "engine/assets/Content.h"
#include "engine/core/readers/Zip.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/support/Game.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"
#include "ui/text/Fraction.h"

TEST(Language, FollowsTheDeviceAndFormatsItsWay)
{
    TestRun run;
    struct Case {
        SystemLanguage device;
        const char *language, *ok, *million, *first, *third;
    };
    for (const Case& c : {Case{SystemLanguage::English, "EN", "OK", "1,234,567", "1st", "3rd"},
             Case{SystemLanguage::German, "DE", "OK", "1.234.567", "1.", "3."},
             Case{SystemLanguage::Korean, "EN", "OK", "1,234,567", "1st", "3rd"},        // not allowed yet
             Case{SystemLanguage::Portuguese, "EN", "OK", "1,234,567", "1st", "3rd"}}) { // the game has no such texts
        // The last language is kept in the preferences, so they are emptied first to keep one case
        // from colouring the next.
        Preferences::DeleteAll();
        Device::Facts().language = c.device;
        Language::Restart();
        EXPECT_EQ(NameOf(Language::CurrentLanguage()), c.language);
        EXPECT_EQ(ZQXLocalization::Get("!!BUTTON_OK"), c.ok);
        EXPECT_EQ(ZQXLocalization::GetFormattedNumber(1234567), c.million);
        EXPECT_EQ(ZQXLocalization::GetOrdinalNumber(1), c.first);
        EXPECT_EQ(ZQXLocalization::GetOrdinalNumber(3), c.third);
        // A key without a text comes back unchanged, whichever language is active.
        EXPECT_EQ(ZQXLocalization::Get("!!NO_SUCH_TEXT"), "!!NO_SUCH_TEXT");
    }
    // The device still reports Portuguese from the last case. The push locale follows the device,
    // although the game itself shows English.
    EXPECT_EQ(Language::GetLocaleForPushNotify(), "pt_BR");
    Device::Facts().language = SystemLanguage::Basque;
    // GetSystemLang looks at the device facts at the time of the call, so no Restart is needed
    // between these changes.
    EXPECT_EQ(Language::GetSystemLang(), LanguageCode::BA);
    Device::Facts().language = SystemLanguage::ChineseSimplified;
    EXPECT_EQ(Language::GetSystemLang(), LanguageCode::N);
    Language::Restart();
}

TEST(Language, WritesNumbersAsEachLanguageDoes)
{
    TestRun run;
    using enum LanguageCode;
    // English endings depend on the last two digits: 22 gives "nd", but 112 gives "th" as 11 does.
    // Russian groups with a point yet takes the English ending, French has a special form for 1
    // alone here, and Thai adds no ending.
    const std::tuple<LanguageCode, int, const char*> cases[] = {{EN, 11, "11th"}, {EN, 22, "22nd"}, {EN, 112, "112th"},
        {RU, 1004, "1.004th"}, {FR, 1, "1er"}, {FR, 1002, "1 002e"}, {ES, 3, "3º"}, {TH, 1003, "1,003"}};
    for (const auto& [language, number, text] : cases) {
        // The cache stands in for the device's answer and takes effect with the reload, so the
        // order of these two calls matters.
        Language::SetDeviceLanguageCache(language);
        Language::ReloadLanguage();
        EXPECT_EQ(ZQXLocalization::GetOrdinalNumber(number), text);
    }

    Language::SetDeviceLanguageCache(DE);
    Language::ReloadLanguage();
    // The decimal comma appears with and without a format. "N1" also groups the thousands, so
    // 1234.5 becomes "1.234,5".
    EXPECT_EQ(Fraction(12.5f, "00.0") + " " + Fraction(0.25) + " " + Fraction(1234.5, "N1"), "12,5 0,25 1.234,5");
    // Fill formats numeric arguments for the language: 1200 gets its point and 2.0 loses its empty
    // decimals. The string "1.0" passes through untouched.
    EXPECT_EQ(ZQXLocalization::Fill("{0} {1} {2} {3}", 0.5f, 1200, 2.0, "1.0"), "0,5 1.200 2 1.0") << "a text is no number";
    Language::Restart();
}

TEST(Language, IsKoreanOnlyWhenTheLiveSettingsAllowIt)
{
    TestRun run;
    // The switch is looked for in the comma-separated list of the first row. In the last case it
    // stands in the second row, so the game stays English.
    const std::pair<const char*, const char*> cases[] = {
        {"[]", "EN"}, {R"([{"Variables": "x,enable_Korean"}])", "KO"}, {R"([{"Variables": "x"}, {"Variables": "enable_Korean"}])", "EN"}};
    for (const auto& [settings, language] : cases) {
        // The rows must be in place before the reload, because that is when Korean is accepted or
        // refused.
        const TableRows rows("LiveOpsSettingsDataManager", settings);
        Language::SetDeviceLanguageCache(LanguageCode::KO);
        Language::ReloadLanguage();
        // The preferences receive the language that was really chosen, not the one asked for.
        EXPECT_EQ(Preferences::GetText("Q2V_lastLanguage"), language) << settings;
    }
    Language::Restart();
}

TEST(Language, ShrinksATextUntilItFits)
{
    TestRun run;
    Text& label = SceneObject::MakeUI("Label").AddComponent<Text>();
    RectTransform& place = label.GetObject().GetRectTransform();
    place.SetSize({60, 30});
    ZQXLocalization::Get("I", label);
    EXPECT_EQ(place.GetLocalScale().x, 1);
    ZQXLocalization::Get("A text that is far too long", label);
    EXPECT_LT(place.GetLocalScale().x, 1);
    // The rectangle grows as the scale shrinks, so the visible width stays at 60: at a scale of
    // 0.5 the size would be 120.
    EXPECT_NEAR(place.GetSize().x * place.GetLocalScale().x, 60, 0.01);
}

TEST(Language, HasItsOwnVersionOfSomePictures)
{
    TestRun run;
    Language::Restart();
    ASSERT_EQ(Language::CurrentLanguage(), LanguageCode::EN);
    // Registers a 1x1 sprite and its texture under the same path, so that lookups by path succeed
    // without asset files. Both are needed because the image takes the sprite while the material
    // takes the texture.
    auto picture = [](const char* path) {
        const Ptr<Sprite> sprite = New<Sprite>(New<Texture>(1, 1), path);
        sprite->GetTexture()->SetName(path);
        Content::Keep("Sprite", path, sprite);
        Content::Keep("Texture", path, sprite->GetTexture());
        return sprite;
    };
    const Ptr<Sprite> plain = picture("UI/Victory");
    const Ptr<Sprite> german = picture("Languages/Assets/DE/Victory"), english = picture("Languages/Assets/EN/Victory");
    SceneObject& banner = SceneObject::Make("Banner");
    Image& image = banner.AddComponent<Image>();
    image.SetSprite(plain);
    LocalizedAsset& asset = banner.AddComponent<LocalizedAsset>();
    asset.localizeTarget = image;
    asset.localizeMaterial = New<Material>();
    asset.localizeMaterial->SetTexture("_MainTex", plain->GetTexture());

    using enum LanguageCode;
    // No French picture was registered, so French shows the plain one. The component is not
    // touched between the cases: the reload alone makes it swap both pictures.
    for (const auto& [language, shown] : {std::pair{FR, plain}, {DE, german}, {EN, english}}) {
        Language::SetDeviceLanguageCache(language);
        Language::ReloadLanguage();
        EXPECT_EQ(image.GetSprite(), shown) << NameOf(language);
        EXPECT_EQ(asset.localizeMaterial->GetTexture(), shown->GetTexture()) << NameOf(language);
    }
    Language::Restart();
}

// Starts and ends each test without downloaded texts, so neither earlier tests nor later ones
// share rows with it.
class Texts : public testing::Test {
protected:
    Texts() { Forget(); }
    ~Texts() override { Forget(); }

    // Restart comes last, so that the language starts again after the rows and the open zips are
    // gone.
    static void Forget()
    {
        LocalizationDataManager::Table().Unload();
        SpindleLoadingUtils::CloseZips();
        Language::Restart();
    }
    // Puts the rows where a downloaded zip would lie and loads them. The zips are closed between
    // writing and loading, or one still open from before could be read instead of the new file.
    static void Download(const std::string& rows)
    {
        const std::string zip = MakeZip({{"blueprints/db_Localization.bin", MakeFlatTable(rows, "Localization")}});
        Files::Write(SpindleLoadingUtils::LocalizationCachePath(), zip);
        SpindleLoadingUtils::CloseZips();
        LocalizationDataManager::Table().Load();
        LocalizationDataManager::Table().PostLoadData();
    }
};

TEST_F(Texts, ComeFromTheServerInThePlayersLanguage)
{
    const std::tuple<SystemLanguage, const char*, const char*> cases[] = {
        {SystemLanguage::German, "Abbrechen", "Mio"}, {SystemLanguage::English, "Cancel", "M"}, {SystemLanguage::Thai, "Cancel", "M"}};
    for (const auto& [device, shipped, downloaded] : cases) {
        Game game;
        Device::Facts().language = device;
        // Forget restarts the language, so the device must be set before it.
        Forget();
        EXPECT_EQ(ZQXLocalization::Get("!!BUTTON_CANCEL"), shipped);
        // This text is not among the shipped ones, so the key comes back until start-up has loaded
        // the table.
        EXPECT_EQ(ZQXLocalization::Get("!!NUM_ABBREV_MILLION"), "!!NUM_ABBREV_MILLION");
        SceneManager::Load("SpindleStartUpScene");
        ASSERT_TRUE(game.ReachesFrontEnd());
        EXPECT_EQ(ZQXLocalization::Get("!!BUTTON_CANCEL"), shipped);
        EXPECT_EQ(ZQXLocalization::Get("!!NUM_ABBREV_MILLION"), downloaded);
    }
}

TEST_F(Texts, FallBackFromSheetToTableToKey)
{
    TestRun run;
    // The row EN_Main holds a whole sheet as XML. Of two entries with one name the later wins, its
    // outer spaces are trimmed, and its text is unescaped twice: "&amp;amp;" becomes "&amp;" in
    // the XML reader and then "&".
    Download(R"([
        {"Key": "EN_Main", "Value": "<a><entry n='!!BOTH'>old</entry><entry n='!!BOTH'> R&amp;amp;B </entry></a>"},
        {"ID": "!!BOTH", "Key": "k1", "Value": "of the table"},
        {"ID": "!!SINGLE", "Key": "k2", "Value": "single"}])");
    // The sheet comes before the table's rows, a row is found by its ID or its Key, and a key that
    // nothing knows is its own text.
    const std::pair<const char*, const char*> cases[] = {
        {"!!BOTH", "R&B"}, {"!!SINGLE", "single"}, {"k1", "of the table"}, {"!!NONE", "!!NONE"}, {"", ""}};
    for (const auto& [key, text] : cases) EXPECT_EQ(ZQXLocalization::Get(key), text);
    // Asking for a named sheet does not fall back: a sheet that is absent gives an empty text, not
    // the key.
    EXPECT_EQ(Language::Get("!!BOTH", "OtherSheet"), "");

    ZQXLocalizedString text("!!BOTH");
    EXPECT_EQ(text.localized(), "R&B");
    // The text was already read once, so this shows that a new key replaces the earlier result.
    text.SetKey("!!SINGLE");
    EXPECT_EQ(text.localized(), "single");
}

TEST_F(Texts, OfTwoRowsWithOneIdTheLaterCounts)
{
    TestRun run;
    Download(R"([{"ID": "!!A", "Key": "k1", "Value": "first"}, {"ID": "!!A", "Key": "k2", "Value": "second"}])");
    EXPECT_EQ(ZQXLocalization::Get("!!A"), "second");
    // By position the first row is still there, although its ID now leads to the second. The held
    // pointer shares ownership, so the row stays readable after Unload while the table itself
    // answers null.
    const Ptr<const LocalizationData> held = LocalizationDataManager::Instance().GetData(0);
    LocalizationDataManager::Table().Unload();
    EXPECT_FALSE(LocalizationDataManager::Table().GetData(0));
    EXPECT_EQ(held->Value, "first") << "a row outlives its table";
}

TEST_F(Texts, ASheetThatIsMalformedCostsOnlyItself)
{
    TestRun run;
    // The XML breaks off inside an entry. The sheet is logged and left out, while the row after it
    // is still read.
    Download(R"([{"Key": "EN_Main", "Value": "<a><entry n='!!A'>cut"}, {"ID": "!!B", "Key": "b", "Value": "single"}])");
    EXPECT_TRUE(run.Logged("EN_Main cannot be read"));
    EXPECT_EQ(ZQXLocalization::Get("!!A"), "!!A");
    EXPECT_EQ(ZQXLocalization::Get("!!B"), "single");

    // The entity that the document type declares is not resolved: its reference remains as plain
    // text, and no file content takes its place.
    Download(R"([{"Key": "EN_Main", "Value": "<!DOCTYPE a [<!ENTITY x SYSTEM 'file:///etc/passwd'>]><a><entry n='!!A'>&x;</entry></a>"}])");
    EXPECT_EQ(ZQXLocalization::Get("!!A"), "&x;");
}
