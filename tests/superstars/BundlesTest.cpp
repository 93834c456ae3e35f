#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Bundle.h"
#include "superstars/SkinVisualData.h"
#include "superstars/SSGroupData.h"
#include "superstars/WrestlerData.h"
#include "tests/support/Game.h"

#include <gmock/gmock.h>

static int CountDownloads(const LocalServer& server, const std::string& bundle)
{
    int count = 0;
    for (const std::string& path : server.RequestedPaths())
        if (path.ends_with(bundle)) count += server.CountRequests(path);
    return count;
}

TEST(RowBundles, ComeOnceAndGoTogether)
{
    Game game("front end");
    Component& host = *ZQXResourceManager::Instance();
    const Ptr<WrestlerData> superstar = WrestlerDataManager::Instance().GetData("SS_1011B");
    const Ptr<SSGroupData> group = superstar->SSGroup();
    const Ptr<SkinVisualData> look = group->GetSkinVisualData("");
    std::vector<Ptr<Bundle>> answers;
    const HeldBundle::Done note = [&](const Ptr<Bundle>& bundle, const Any&) { answers.push_back(bundle); };

    for (int i = 0; i < 2; i++) host.StartRoutine(SkinVisualData::LoadSSTextureAssetBundleRoutine(look, note, {}));
    ASSERT_TRUE(game.Until([&] { return answers.size() == 2; }));
    const Ptr<Bundle> textures = look->ssTextureAssetBundle();
    ASSERT_TRUE(textures);
    EXPECT_THAT(answers, testing::Each(textures));
    EXPECT_THAT(look->GetSSVariantAssetBundleName(), testing::EndsWith("rez_tex.base"));
    EXPECT_EQ(CountDownloads(game.server, look->GetSSVariantAssetBundleName()), 1);

    host.StartRoutine(superstar->LoadCharacterAssetBundleRoutine(""));
    host.StartRoutine(superstar->LoadRosterAssetBundleRoutine());
    ASSERT_TRUE(game.Until([&] { return superstar->characterAssetBundle() && superstar->rosterAssetBundle(); }));
    host.StartRoutine(SkinVisualData::LoadCharacterAssetBundleRoutine(look, note, {}));
    EXPECT_EQ(answers.back(), superstar->characterAssetBundle()) << "one that is open is found at once";

    group->SetSSTextureAssetBundle(textures);
    EXPECT_EQ(group->ssTextureAssetBundle(), textures);
    look->UnloadCharacterAssetBundle();
    EXPECT_FALSE(textures->IsOpen());
    EXPECT_FALSE(superstar->characterAssetBundle()) << "the look has closed it";
    EXPECT_TRUE(superstar->rosterAssetBundle());
}
