#include "engine/core/Random.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "tests/app/StartFixture.h"

// Preferences are read once for each folder.
static void ForgetPreferences()
{
    const std::string folder = Files::PersistentFolder().substr(0, Files::PersistentFolder().rfind('/'));
    Files::SetDataFolder("/nowhere");
    Preferences::GetInt("");
    Credentials::Get("");
    Files::SetDataFolder(folder);
}

static std::string Halve(const std::string& bytes) { return bytes.substr(0, bytes.size() / 2); }
static std::string Drown(const std::string& bytes)
{
    std::string noise = bytes;
    for (char& each : noise) each = char(Random::Below(256));
    return noise;
}

// Whatever lies on the device may be cut off or overwritten: the next start finds its way, and says what is lost.
TEST_F(StartedTest, AnyFileOfTheDeviceMayBeDamaged)
{
    for (const auto damage : {Halve, Drown}) {
        QuitGame();
        int damaged = 0;
        for (const std::string& folder : {Files::PersistentFolder(), Files::TemporaryFolder()})
            for (const std::string& file : Files::Find(folder, "*", Files::Depth::Below)) {
                if (file.find("/settings/") != file.npos) continue; // the start names those that are wrong
                // Without them all else is fetched anew, damaged or not.
                const bool isPreferences = file.ends_with("/preferences.json") || file.ends_with("/credentials.json");
                if (isPreferences && damage == Halve) continue;
                Files::Write(file, damage(Files::Read(file)));
                ++damaged;
            }
        EXPECT_GT(damaged, 10);
        ForgetPreferences();
        BeginAgain();
        ASSERT_TRUE(ReachesHome());
    }
    for (const char* lost :
        {"preferences.json is damaged", "credentials.json is damaged", "lastUserName is damaged", "db_Localization.bin cannot be read"})
        EXPECT_TRUE(Logged(lost)) << lost;
}
