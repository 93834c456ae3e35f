#include "tests/app/ContentFixture.h"

#include "app/assets/LKAssetBundleDownloader.h"
#include "app/assets/OdlManifest.h"
#include "app/assets/ZQXLODManager.h"
#include "app/assets/ZQXMusicController.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Hash.h"
#include "engine/core/Json.h"
#include "engine/core/readers/Zip.h"
#include "engine/core/Text.h"
#include "engine/render/Texture.h"
#include "engine/system/Files.h"
#include "engine/ui/Text.h"
#include "net/SQSettings.h"
#include "ui/popups/SimplePopupController.h"

#include <gmock/gmock.h>
#include <random>

// What is decided once in a run.
static void BeginAnew()
{
    ZQXLODManager::Forget();
    LKAssetBundleDownloader::reloadedUI = false;
    ZQXMusicController::shouldLoadingMusicAfterHomeScreen = true;
    ZQXAssetBundleManager::MinimumDiskSpace = 300;
}

ContentTest::ContentTest() { BeginAnew(); }
ContentTest::~ContentTest() { BeginAnew(); }

void ContentTest::FindContent()
{
    SQSettings::Init();
    const RoutineHandle finding = ZQXAssetBundleManager::Instance()->StartRoutine(LKAssetBundleDownloader::GetAssetBundleURLCoroutine());
    EXPECT_TRUE(game.Until([&] { return !finding; }));
    ZQXResourceManager::SetUsingAssetBundles(true);
}

void ContentTest::ChangeSetting(std::string_view key, std::string_view value)
{
    const std::string file = Files::Packaged("asset_bundle_settings.json");
    ASSERT_TRUE(file.starts_with(Files::TemporaryFolder()));
    const Value settings = Json::Parse(Files::Read(file));
    settings.Set(key, value);
    Files::Write(file, Json::Write(settings));
}

void ContentTest::ServeLoose(const Entries& files)
{
    OdlManifest manifest;
    for (const auto& [file, bytes] : files) {
        const std::string name = LKAssetBundleDownloader::GetOnDemandLooseAssetBundleName(file.substr(0, file.rfind('.')));
        game.server.Serve(kLoose + name, MakeZip({{ToLower("Assets/_hirez/OnDemandLoose/Resources/" + file), bytes}}));
        manifest.hashes.Set(name, Hex(Md5(bytes)));
    }
    const std::string list = Files::TemporaryFolder() + "/list.txt";
    manifest.Save(list);
    ChangeSetting("odl_manifest_password", "turnbuckle");
    game.server.Serve(kLoose + "hirezManifestJson.zip", MakeZip({{"hirezManifestJson.txt", Files::Read(list)}}, "turnbuckle"));
}

static std::string BundleOfNoise(const std::string& name, size_t megabytes)
{
    std::mt19937_64 noise(name.size());
    std::vector<uint64_t> words(megabytes << 17);
    for (uint64_t& word : words) word = noise();
    return MakeZip({{"assets/" + name + ".bin", std::string(reinterpret_cast<const char*>(words.data()), megabytes << 20)}});
}

void ContentTest::ServeLargeBundles()
{
    static const Entries bundles = {{"lk_common", BundleOfNoise("common", 2)}, {"lk_resources_hirez", BundleOfNoise("resources", 4)},
        {"lk_scenes_hirez", BundleOfNoise("scene", 2)}};
    for (const auto& [name, bytes] : bundles) game.server.Serve(kMain + name, bytes);
}

// Permissions would not stop a test that runs as root.
void ContentTest::BlockFolder(std::string_view name)
{
    const std::string folder = Files::Join(Files::TemporaryFolder(), name);
    Files::DeleteFolder(folder);
    Files::Write(folder, "in the way");
}

std::string ContentTest::Picture(int width) { return Texture(width, 2, Color{1, 0, 0, 1}).EncodePng(); }

std::string ContentTest::Sound(float seconds)
{
    const uint32_t rate = 8000, bytes = uint32_t(seconds * rate) * 2, pcmMono = 0x10001, twoBytesOf16Bits = 0x100002;
    const auto number = [](uint32_t value) { return std::string(reinterpret_cast<const char*>(&value), 4); };
    return "RIFF" + number(36 + bytes) + "WAVEfmt " + number(16) + number(pcmMono) + number(rate) + number(rate * 2) +
           number(twoBytesOf16Bits) + "data" + number(bytes) + std::string(bytes, '\0');
}

bool ContentTest::IsAsked()
{
    const Ref<SimplePopupController> popups = SimplePopupController::Instance();
    return popups && popups->GetPopupPriority() != SimplePopupController::PopupPriority::None;
}

void ContentTest::Answer(std::string_view code, std::string_view bodyKey)
{
    ASSERT_TRUE(game.Until(IsAsked, 70));
    game.Seconds(0.3);
    SimplePopupController& popup = *SimplePopupController::Instance();
    const std::string title = ZQXLocalization::Get("!!ERROR_LOADING_ASSETS_TITLE"), body = ZQXLocalization::Get(bodyKey);
    EXPECT_EQ(popup.Title->GetText(), code.empty() ? title : title + " (" + std::string(code) + ")");
    EXPECT_THAT(popup.Body->GetText(), testing::StartsWith(body.substr(0, body.find('{')))); // up to its first value
    const auto answered = popup.currentPopupData();
    popup.OnClickYes();
    EXPECT_TRUE(game.Until([&] { return !IsAsked() || popup.currentPopupData() != answered; }));
}
