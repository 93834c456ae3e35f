#include "core/Language.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "core/LocalizedAsset.h"
#include "core/ZQXLocalization.h"
#include "data/LocalizationData.h"
#include "engine/assets/Content.h"
#include "engine/core/readers/Zip.h"
#include "engine/render/Sprite.h"
#include "engine/render/Texture.h"
#include "engine/scene/Scene.h"
#include "engine/system/Device.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "support/Game.h"
#include "support/SampleTables.h"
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
             Case{SystemLanguage::Korean, "EN", "OK", "1,234,567", "1st", "3rd"},        // not allowed yet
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

TEST(Language, HasItsOwnVersionOfSomePictures)
{
    TestRun run;
    Language::Restart();
    const auto picture = [](const char* name) { return New<Sprite>(New<Texture>(1, 1), name); };
    const Ptr<Sprite> german = picture("Sieg"), plain = picture("Victory");
    Content::Keep("Sprite", "Languages/Assets/DE/Victory", german);
    SceneObject& banner = SceneObject::Make("Banner");
    LocalizedAsset& asset = banner.AddComponent<LocalizedAsset>();
    asset.image = &banner.AddComponent<Image>();
    asset.image->SetSprite(plain);
    for (const auto& [language, shown] : {std::pair{LanguageCode::EN, plain}, {LanguageCode::DE, german}}) {
        Language::SetDeviceLanguageCache(language);
        Language::SwitchLanguage(language);
        EXPECT_EQ(asset.image->GetSprite(), shown) << NameOf(language);
    }
    Language::Restart();
}

class Texts : public testing::Test {
protected:
    Texts() { Forget(); }
    ~Texts() override { Forget(); }

    static void Forget()
    {
        LocalizationDataManager::Table().Unload();
        SpindleLoadingUtils::CloseZips();
        Language::Restart();
    }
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
        Forget();
        EXPECT_EQ(ZQXLocalization::Get("!!BUTTON_CANCEL"), shipped);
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
    Download(R"([
        {"Key": "EN_Main", "Value": "<a><entry n='!!BOTH'>old</entry><entry n='!!BOTH'> R&amp;amp;B </entry></a>"},
        {"ID": "!!BOTH", "Key": "k1", "Value": "of the table"},
        {"ID": "!!SINGLE", "Key": "k2", "Value": "single"}])");
    const std::pair<const char*, const char*> cases[] = {
        {"!!BOTH", "R&B"}, {"!!SINGLE", "single"}, {"k1", "of the table"}, {"!!NONE", "!!NONE"}, {"", ""}};
    for (const auto& [key, text] : cases) EXPECT_EQ(ZQXLocalization::Get(key), text);
    EXPECT_EQ(Language::Get("!!BOTH", "OtherSheet"), "");
}

TEST_F(Texts, ASheetThatIsMalformedCostsOnlyItself)
{
    TestRun run;
    Download(R"([{"Key": "EN_Main", "Value": "<a><entry n='!!A'>cut"}, {"ID": "!!B", "Key": "b", "Value": "single"}])");
    EXPECT_TRUE(run.Logged("EN_Main cannot be read"));
    EXPECT_EQ(ZQXLocalization::Get("!!A"), "!!A");
    EXPECT_EQ(ZQXLocalization::Get("!!B"), "single");

    Download(R"([{"Key": "EN_Main", "Value": "<!DOCTYPE a [<!ENTITY x SYSTEM 'file:///etc/passwd'>]><a><entry n='!!A'>&x;</entry></a>"}])");
    EXPECT_EQ(ZQXLocalization::Get("!!A"), "&x;");
}
