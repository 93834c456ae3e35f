// How tables and texts reach the device, and what happens to those that are old or damaged.

#include "app/startup/NewLoadingUI_R43.h"
#include "app/startup/SpindleLoadingUtils.h"
#include "app/startup/SpindleSessionManager.h"
#include "app/startup/SpindleStartUpScene.h"
#include "data/GameConstants.h"
#include "data/MiscParams.h"
#include "data/tables/MiscParamsProtobuf.pb.h"
#include "engine/core/readers/Zip.h"
#include "engine/system/App.h"
#include "engine/system/Clock.h"
#include "engine/system/Files.h"
#include "engine/system/Preferences.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/contests/RBEManager.h"
#include "events/contests/superstars/CSSManager_R44.h"
#include "localserver/SampleContent.h"
#include "superstars/model/WrestlerMaps.h"
#include "tests/app/StartFixture.h"
#include "ui/stack/UIManager.h"

using Entries = Map<std::string, std::string>;

// The sample names its files without the first folder: "content/blueprints/Default.zip" is looked
// up as "blueprints/Default.zip". The path must exist there, as the result is used without a
// check.
static std::string Served(std::string_view path) { return SampleContent().Find(std::string(path.substr(path.find('/') + 1)))->bytes; }
static std::string InContentFolder(const std::string& name) { return SpindleLoadingUtils::GetPersistentAssetPath() + "/" + name; }

static std::string Zipped(const Entries& entries)
{
    List<std::pair<std::string, std::string>> list;
    for (const auto& [name, bytes] : entries) list.Add({name, bytes});
    return MakeZip(list);
}

// The sample tables with some files replaced or added.
static std::string TablesWith(const Entries& changed)
{
    const Ptr<ZipArchive> sample = ZipArchive::FromBytes(Served(Start::kTables));
    Entries entries;
    for (const std::string& name : sample->Names()) entries.Set(name, *sample->Read(name));
    // Set replaces an entry of the same name, so the archive never holds two versions of a file.
    for (const auto& [name, bytes] : changed) entries.Set(name, bytes);
    return Zipped(entries);
}

// The file of the sample's tunables with one more.
static Entries Tunable(const char* name, const char* value)
{
    const char* const kFile = "blueprints/db_MiscParams.data";
    MiscParamsProto more; // two such messages in a row are one
    auto& row = *more.add_items();
    row.set_parameter(name);
    row.set_value(value);
    // Parsing the joined bytes appends the new row to the repeated items, behind the rows of the
    // sample.
    return {{kFile, ZipArchive::FromBytes(Served(Start::kTables))->Read(kFile).value() + more.SerializeAsString()}};
}

// This tunable serves as a mark: it shows which tables the game has really loaded, whatever lies
// on the disk.
static Entries Marked(const char* mark) { return Tunable("BattleEnvName", mark); }
static std::string Mark() { return MiscParams::Instance().BattleEnvName; }

TEST_F(StartTest, DownloadsGoOnFromAnyByte)
{
    const int size = int(Served(kTables).size());
    // Each cut counts from where its own reply begins: 1 + 4095 + (size - 4097) is size - 1. The
    // fourth request therefore fetches a single byte.
    for (int bytes : {1, 4095, size - 4097}) server.Fail(kTables, Fault::CutAfter(bytes), 1); // which leaves the last one
    server.Fail(kTexts, Fault::CutAfter(777), 1);
    Begin();
    ASSERT_TRUE(ReachesHome());
    EXPECT_EQ(server.CountRequests(kTables), 4);
    EXPECT_EQ(server.LastHeader(kTables, "Range"), "bytes=" + std::to_string(size - 1) + "-");
    EXPECT_EQ(server.LastHeader(kTexts, "Range"), "bytes=777-");
    // Equal bytes prove that the pieces were joined without a gap or an overlap.
    EXPECT_EQ(Files::Read(InContentFolder("blueprints.zip")), Served(kTables));
}

TEST_F(StartTest, TheBarShowsWhatHasArrivedAndTheNextStartGoesOnFromThere)
{
    const int third = int(Served(kTables).size() / 3);
    server.Fail(kTables, Fault::CutAfter(third), 1);
    // The retry after the cut hangs, so the bar stands still at a third while it is read.
    server.Fail(kTables, Fault::NoReply, 100);
    Begin();
    Seconds(2);
    const NewLoadingUI_R43& display = *NewLoadingUI_R43::Instance();
    EXPECT_TRUE(display.messageLabel->GetText().starts_with("Downloading")) << display.messageLabel->GetText();
    EXPECT_NEAR(display.progressBarFill->GetFillAmount(), 1 / 3.0, 0.01);
    Picture("downloading");

    // Longer frames get through the wait for the time-out sooner.
    Clock::StepBy(0.25);
    ASSERT_TRUE(ShowsPopup("!!SERVER_RESPONSE_REQUEST_TIMEOUT", 40));
    server.Heal();
    AnswerPopup();
    ASSERT_TRUE(ReachesHome());
    // The attempts without a reply have neither added to the part on the disk nor thrown it away.
    EXPECT_EQ(server.LastHeader(kTables, "Range"), "bytes=" + std::to_string(third) + "-");
}

TEST_F(StartedTest, DamagedFilesAreFetchedAgain)
{
    std::string flipped = Served(kTables);
    // A zip keeps its index at the end, so damage that stops at half the file leaves the names
    // readable and spoils only packed content. A look at the index alone would not notice it.
    for (size_t i = 100; i < flipped.size() / 2; i += 50) flipped[i] ^= 0x55; // its index stays readable
    // The three are a table file with spoilt entries, a text file that breaks off, and a tag with
    // control characters. The length 8 is given for the last because it contains a zero byte, at
    // which a plain literal would end.
    const struct {
        const char* file;
        std::string content;
        const char* fetched;
    } kDamages[] = {
        {"blueprints.zip", flipped, kTables},
        {"localization.zip", Served(kTexts).substr(0, 500), kTexts},
        {"blueprints.etag", std::string("1\r\nX: \0\xff", 8), kTables},
    };
    for (const auto& [file, content, fetched] : kDamages) {
        SCOPED_TRACE(file);
        const int before = server.CountRequests(fetched);
        Files::Write(InContentFolder(file), content);
        Files::Write(InContentFolder("eTagFile"), "\r\n\r\n");
        ASSERT_TRUE(ReloadsToHome());
        // Exactly one more: the damage is noticed, and one download mends it.
        EXPECT_EQ(server.CountRequests(fetched), before + 1);
    }

    Files::Delete(InContentFolder("localization.zip"));
    ASSERT_TRUE(ReloadsToHome());
    // Without the texts on the device the check does not send a stored tag, which could be
    // answered with "not modified" and leave the file missing.
    EXPECT_EQ(server.LastHeader(kCheck, "if-none-match"), "Reload");
}

TEST_F(StartedTest, ATableThatFailsAtItsFirstUseIsFetchedByTheNextStart)
{
    // The copy on the device is damaged where the batch does not look, and the server's tag still vouches for it.
    Files::Write(InContentFolder("blueprints.zip"), TablesWith({{"blueprints/db_WrestlerMapSTL.bin", "no buffer at all"}}));
    ASSERT_TRUE(ReloadsToHome());
    // The reload succeeds and fetches nothing, because this table is not read before its first
    // use, which throws.
    ASSERT_EQ(server.CountRequests(kTables), 1);
    EXPECT_THROW(WrestlerMappingSTLDataManager::Instance(), TableError);

    // The first start fetches the tables because of the failure. The second must not do so again,
    // so the count stays at 2.
    for (int start = 0; start < 2; start++) {
        ASSERT_TRUE(ReloadsToHome());
        EXPECT_EQ(server.CountRequests(kTables), 2);
        EXPECT_GT(WrestlerMappingSTLDataManager::Instance().GetDataCount(), 0);
    }
}

TEST_F(StartedTest, ADamagedTableThatMayBeMissingIsFetchedByTheNextStart)
{
    const std::string entry = "blueprints/db_ChatChannels.json";
    std::string zip = Served(kTables);
    // The first place where the name occurs is the entry's own header, as the index comes last.
    // Forty bytes behind it lie in the packed data, so the index stays intact.
    zip[zip.find(entry) + entry.size() + 40] ^= 0x55; // its packed bytes follow its name
    Files::Write(InContentFolder("blueprints.zip"), zip);
    ASSERT_TRUE(ReloadsToHome());
    EXPECT_TRUE(Logged("db_ChatChannels.json counts as empty: it is damaged"));
    // The reload before this one got by with an empty table and only noted the damage; this one
    // replaces the file.
    ASSERT_TRUE(ReloadsToHome());
    EXPECT_EQ(Files::Read(InContentFolder("blueprints.zip")), Served(kTables));
}

TEST_F(StartedTest, ModesAreClosedOnlyForAsLongAsTheTablesSaySo)
{
    const auto openModesWith = [&](const char* rows) {
        server.Serve(kTables, TablesWith({{"blueprints/db_LiveOpsSettings.json", rows}}));
        // An ASSERT cannot be used in a lambda that returns a value, so a failed reload is
        // recorded and the flags are still compared.
        EXPECT_TRUE(ReloadsToHome());
        return std::pair(UIManager::enablePVE, UIManager::enableLTE);
    };
    EXPECT_EQ(openModesWith(R"([{"Variables": "disable_PVE"}, {"Variables": "disable_LTE"}])"), std::pair(false, false));
    EXPECT_EQ(openModesWith(R"([{"Variables": "disable_LTE"}])"), std::pair(true, false));
    // Both flags must go up again with the new tables, although they are static and were down
    // before.
    EXPECT_EQ(openModesWith("[]"), std::pair(true, true));
}

TEST_F(StartedTest, TablesThatAreLoadedBeforeTheLoginStillHaveTheirGatesPosted)
{
    const char* const kGates = "ic_multiplayer/gates/";
    // Gates that the first start still has to post go out before they are counted.
    Seconds(1);
    const int before = server.CountRequests(kGates);
    server.Fail("account/gcAuth/", Fault::After(3000), 1);
    StartUp().ReloadGame();
    // The tables were loaded before the reload too, so their state counts only once the reload
    // flag is down.
    ASSERT_TRUE(Until([] { return !GameConstants::isReloadingGame && SpindleStartUpScene::IsBlueprintsLoaded(); }));
    EXPECT_FALSE(SpindleStartUpScene::HasAll(SpindleStartUpScene::LoadingState::LoginDone));
    EXPECT_TRUE(StartUp().ShouldForceUpdateOffers) << "a request for them would be refused";
    ASSERT_TRUE(ReachesHome());
    // The gates were held back while the login was pending and are posted once after it.
    EXPECT_EQ(server.CountRequests(kGates), before + 1);
    EXPECT_FALSE(StartUp().ShouldForceUpdateOffers);
}

TEST_F(StartTest, TablesThatNeverLoadEndInAPopup)
{
    // A sound zip that lacks the tables: the download succeeds each time and loading fails each
    // time. The count of 6 below shows that the attempts are limited.
    server.Serve(kTables, MakeZip({{"blueprints/changelist.txt", "1"}}));
    Begin();
    ASSERT_TRUE(ShowsPopup("!!START_BAD_ANSWER"));
    EXPECT_EQ(server.CountRequests(kTables), 6);
    Picture("bad_answer");
    server.Serve(kTables, Served(kTables));
    AnswerPopup();
    EXPECT_TRUE(ReachesHome());
}

TEST_F(StartedTest, ABrokenDownloadLeavesTheOldTables)
{
    server.Serve(kTables, "no zip");
    StartUp().ReloadGame();
    ASSERT_TRUE(ShowsPopup("!!START_BAD_ANSWER"));
    // What has arrived must prove to be a zip before it may take the place of the old file.
    EXPECT_EQ(Files::Read(InContentFolder("blueprints.zip")), Served(kTables));
}

TEST_F(StartedTest, TheSegmentsTablesComeAndGo)
{
    server.Serve("content/blueprints/A.zip", Zipped(Marked("A")));
    server.Serve("content/blueprints/B.zip", Zipped(Marked("B")));
    const std::string common = Mark();
    const auto countTours = [] {
        int tours = 0;
        for (const Value& contest : SampleContent().Table("RBEEvents").List())
            if (const auto* list = RBEManager::Instance()->cssManager->GetTours(contest["EventID"].Text())) tours += list->Count();
        return tours;
    };
    const int tours = countTours();
    EXPECT_GT(tours, 0);
    // The second time A is on the device already; a name that is a path is no variant.
    const std::pair<const char*, std::string> kSegments[] = {
        {"A", "A"}, {"A", "A"}, {"B", "B"}, {"A", "A"}, {"../A", common}, {"Default", common}};
    for (const auto& [variant, mark] : kSegments) {
        server.Change({{"tables", variant}});
        ASSERT_TRUE(ReloadsToHome()) << variant;
        EXPECT_EQ(Mark(), mark) << variant;
        // Tours that piled up from one set of tables to the next would raise this number with each
        // reload.
        EXPECT_EQ(countTours(), tours) << "those of the old tables have left with them";
    }
    // A is used by three of the starts, once after B had taken its place, and still comes from the
    // device after the first.
    EXPECT_EQ(server.CountRequests("content/blueprints/A.zip"), 1);
}

TEST_F(StartedTest, AVariantThatDidNotArriveOrIsDamagedIsFetchedAtTheNextStart)
{
    const char* const kVariant = "content/blueprints/A.zip";
    server.Serve(kVariant, Zipped(Marked("A")));
    server.Change({{"tables", "A"}});
    // Only the first request fails, so the answer to the popup is enough to fetch the variant.
    server.Fail(kVariant, Fault::WithStatus(404), 1);
    StartUp().ReloadGame();
    ASSERT_TRUE(ShowsPopup("!!START_BAD_ANSWER"));
    EXPECT_FALSE(SpindleLoadingUtils::IsLocalBluePrintExist("A"));
    AnswerPopup();
    ASSERT_TRUE(ReachesHome());
    EXPECT_EQ(Mark(), "A");

    Files::Write(SpindleLoadingUtils::BlueprintsCachePath("A"), "no zip");
    ASSERT_TRUE(ReloadsToHome());
    // The spoilt copy cannot carry the mark, so A can only be back because it was fetched anew.
    EXPECT_EQ(Mark(), "A");
}

TEST(TableZips, OneFromMemoryIsStoredAndItsEntriesBelongToTheLastVariant)
{
    TestRun run;
    const auto store = [](const std::string& bytes, const std::string& variant) {
        SpindleSessionManager::ExtractDataFile(GameDataType::Blueprints, bytes, variant);
    };
    SpindleLoadingUtils::RestoreVariantLookup();
    store(MakeZip({{"blueprints/changelist.txt", "77"}}), "");
    // The common tables leave no trace in the lookup; only named variants are entered there.
    EXPECT_FALSE(Preferences::Has(SpindleLoadingUtils::BLUEPRINT_VARIANTS_LOOKUP));
    EXPECT_THROW(store("an error page", ""), FormatError);
    // The bytes that were refused have not touched what was stored before.
    EXPECT_EQ(SpindleLoadingUtils::GetBlueprintChangelist(), "77");

    store(MakeZip({{"first", "1"}, {"both", "1"}}), "A");
    store(MakeZip({{"both", "2"}}), "B");
    // Both variants contain "both", and the one stored last owns it. "first" is not in B and stays
    // with A.
    EXPECT_EQ(Preferences::GetText(SpindleLoadingUtils::BLUEPRINT_VARIANTS_LOOKUP), R"({"first":"A","both":"B"})");
    // A variant whose name leads out of the folder is refused.
    EXPECT_ANY_THROW(store(MakeZip({{"both", "3"}}), "/../../C"));
    SpindleLoadingUtils::ChangeVariant("");
}

TEST_F(StartedTest, ADownloadWithACallbackReportsItsFailure)
{
    List<int> results;
    const auto download = [&] {
        // The check goes first and gets time for its answer before the download starts.
        Session().CheckGameData(GameDataType::Blueprints);
        Seconds(0.2);
        Session().StartRoutine(Session().IEDownloadGameData(GameDataType::Blueprints, [&](bool succeeded) { results.Add(succeeded); }));
        Seconds(0.5);
    };
    const auto etag = [] { return SpindleSessionManager::ReadAssetETag(SpindleLoadingUtils::BlueprintsCachePath()); };
    const auto oldETag = etag();
    server.Serve(kTables, TablesWith(Marked("new")));
    server.Fail(kTables, Fault::WithStatus(404), 1);
    download();
    // The tag changes only with a download that succeeds. After a failure the new one would vouch
    // for tables that never arrived.
    EXPECT_EQ(etag(), oldETag);
    download();
    EXPECT_TRUE(Until([&] { return results == List<int>{0, 1}; }));
    EXPECT_NE(etag(), oldETag);
}

TEST_F(StartedTest, NewTablesDuringPlayWaitUnlessTheyAreDue)
{
    server.Serve(kTables, TablesWith(Marked("new")));
    // A frame now lasts a second: the 30 frames below are half a minute, while the second return
    // comes only five seconds after the first.
    Clock::StepBy(1);
    const auto comeBack = [&] {
        App::SetFocused(false);
        App::SetFocused(true);
        Frames(5);
    };
    Frames(30);
    const int checks = server.CountRequests(kCheck);
    comeBack();
    comeBack(); // too soon
    EXPECT_EQ(server.CountRequests(kCheck), checks + 1);
    // The check has found new tables, but they are not due and the player is left alone.
    EXPECT_FALSE(IsAsked());

    server.Change({{"tables_are_due", true}});
    Frames(30);
    comeBack();
    Clock::StepBy(1 / 60.0);
    ASSERT_TRUE(ShowsPopup("!!R26_RELOAD_BLUEPRINT_BODY"));
    // The old tables stay in use until the player has answered.
    EXPECT_NE(Mark(), "new");
    AnswerPopup();
    ASSERT_TRUE(ComesBackToHome());
    EXPECT_EQ(Mark(), "new");
    EXPECT_EQ(server.CountRequests(kTables), 2);
}

TEST_F(StartedTest, AnUpdateOrTheMakersListClearsTheContentOnce)
{
    Preferences::SetText("lastClientVersion", "0.9");
    ASSERT_TRUE(ReloadsToHome());
    // The first start fetched the texts once; another stored version clears the folder, so they
    // come a second time.
    EXPECT_EQ(server.CountRequests(kTexts), 2);

    server.Serve(kTables, TablesWith(Tunable("ListUserIdToForceClearCache", "player-9,player-1")));
    // The first reload finds the player in the list and clears the content, which makes 3. The
    // list still names him at the second, which must not clear again.
    for (int i = 0; i < 2; i++) {
        ASSERT_TRUE(ReloadsToHome());
        EXPECT_EQ(server.CountRequests(kTexts), 3);
    }
}
