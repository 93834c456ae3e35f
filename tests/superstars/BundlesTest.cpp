/*
 * Checks that the asset bundles of superstars, their looks and their groups are downloaded once,
 * shared by whoever asks, and closed together. Routines run on a host component and report through
 * a callback, while the rows keep the open bundle for later callers. Unloading the character
 * bundle takes the textures with it, but the roster bundle has a life of its own.
 */
#include "app/assets/ZQXResourceManager.h"
#include "engine/assets/Bundle.h"
#include "superstars/rows/SkinVisualData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "tests/support/Game.h"

#include <gmock/gmock.h>

// Adds up the requests for each path that ends in the bundle's name, whatever stands before it.
// The sum is right as long as RequestedPaths names a path once, for a repeated one would be
// counted again.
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

    // The second routine starts while the first is still waiting, so both must share one download
    // and get the same bundle.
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
    // No waiting here: the superstar has already opened this bundle, so the callback must have run
    // by the time StartRoutine returns.
    host.StartRoutine(SkinVisualData::LoadCharacterAssetBundleRoutine(look, note, {}));
    EXPECT_EQ(answers.back(), superstar->characterAssetBundle()) << "one that is open is found at once";

    group->SetSSTextureAssetBundle(textures);
    EXPECT_EQ(group->ssTextureAssetBundle(), textures);
    // One call on the look closes the textures as well as the character, though the superstar and
    // the group were holding them too.
    look->UnloadCharacterAssetBundle();
    EXPECT_FALSE(textures->IsOpen());
    EXPECT_FALSE(superstar->characterAssetBundle()) << "the look has closed it";
    EXPECT_TRUE(superstar->rosterAssetBundle());
}

TEST(RowBundles, OfAGroupReachTheCallerAndGoWithAllModels)
{
    Game game("front end");
    Component& host = *ZQXResourceManager::Instance();
    const Ptr<SSGroupData> group = SSGroupDataManager::Instance().GetData("SS_102");

    // The three routines may finish in any order, so each answer is filed under its number. The
    // callback reads an int, so an int has to be passed.
    Map<int, Ptr<Bundle>> answers; // by the parameter that was passed
    const HeldBundle::Done note = [&](const Ptr<Bundle>& bundle, const Any& parameter) { answers.Set(parameter.Get<int>(), bundle); };
    host.StartRoutine(SSGroupData::LoadCharacterAssetBundleRoutine(group, note, 1, ""));
    host.StartRoutine(SSGroupData::LoadSSTextureAssetBundleRoutine(group, note, 2, "a look that it lacks"));
    host.StartRoutine(SSGroupData::LoadRosterAssetBundleRoutine(group, note, 3, ""));
    ASSERT_TRUE(game.Until([&] { return answers.Count() == 3; }));
    // A failed load would also have made an entry, so the count alone doesn't prove that there are
    // bundles.
    ASSERT_TRUE(answers[1] && answers[2] && answers[3]);
    EXPECT_EQ(answers[1], group->characterAssetBundle());
    EXPECT_EQ(answers[2], group->ssTextureAssetBundle());
    EXPECT_EQ(answers[3], group->rosterAssetBundle());
    EXPECT_EQ(CountDownloads(game.server, group->GetSSVariantAssetBundleName("")), 1) << "its own look stands in";

    // The group forgets the bundle without closing it, and the load that follows must find the
    // open one again instead of fetching another.
    group->SetCharacterAssetBundle(nullptr);
    EXPECT_EQ(SSGroupData::LoadCharacterAssetBundle(group), answers[1]) << "one that is open is found at once";

    SSGroupDataManager::Instance().UnloadAllCharacterAssetBundles();
    EXPECT_FALSE(answers[1]->IsOpen());
    EXPECT_FALSE(answers[2]->IsOpen());
    EXPECT_TRUE(answers[3]->IsOpen());
    group->UnloadRosterAssetBundle();
    EXPECT_FALSE(answers[3]->IsOpen());
}
