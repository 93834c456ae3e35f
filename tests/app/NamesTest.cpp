// What code, templates and tables ask for by name, held against what ships. A name that is put together at run time stands nowhere
// as a whole: what it names looks unused, and nobody sees that it is missing.
#include "app/assets/MissingAssets.h"
#include "campaign/ChapterData.h"
#include "data/MiscParams.h"
#include "engine/assets/Content.h"
#include "engine/assets/Resources.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Template.h"
#include "engine/system/Files.h"
#include "localserver/SampleContent.h"
#include "tests/support/SampleTables.h"
#include "tests/support/TestRun.h"

#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

namespace {

// Columns to which the code adds a folder.
constexpr struct {
    // The cell's text takes the place of {0} in path, so a TokenTexture of x asks for UI/Tokens/x.
    // An entry here also takes its column out of the search for whole paths, and a column that
    // gets a folder in code needs one to be checked at all.
    const char *table, *column, *path;
} kPutTogether[] = {
    {"GachaEvents", "PanelPrefab", "Prefabs/{0}"},
    {"SSGroup", "C8", "Environment/Roster_BG/{0}"},
    {"BossAbility", "A2", "UI/R53/Icon/Move/{0}"},
    {"Chapters", "BookTexture", "UI/Book/banner/{0}"},
    {"Chapters", "BookTextureIcon", "UI/Book/{0}"},
    {"Chapters", "CSSCardODL", "UI/RBE/CSScard/{0}"},
    {"SidebarLinks", "IconTexture", "UI/SidebarLinks/{0}"},
    {"GrabBags", "BagTexture", "UI/GrabBags/{0}"},
    {"GrabBags", "BagTextureOpen", "UI/GrabBags/{0}"},
    {"GrabBags", "BagTextureStore", "UI/GrabBags/{0}"},
    {"Token", "TokenTexture", "UI/Tokens/{0}"},
    {"Poster", "PosterTexture", "UI/Posters/{0}"},
    {"VersusLeagueConfiguration", "IconTexture", "UI/PVPLeague/{0}"},
    {"VIPPromotion", "ImageUrl", "UI/Advertisements/{0}"},
    {"FactionWars", "BattleHubOTAArt", "UI/FactionFeuds/{0}"},
    {"FactionWars", "BackgroundOTAArt", "UI/FactionFeuds/{0}"},
    {"FactionWars", "Banner", "UI/FactionFeuds/{0}"},
    {"InvasionRule", "ImagePath", "UI/R28/{0}"},
    {"RBEEvents", "EventIcon", "UI/RBE/{0}"},
    {"RBEEvents", "EventHubBannerTexture", "UI/RBE/{0}"},
};

// Rows that other tables name.
constexpr struct {
    // A cell in column holds the ID of a row in the table called named.
    const char *table, *column, *named;
} kReferences[] = {
    {"GrabBags", "EventCarousel_ID", "EventCarousel"},
    {"Chapters", "EventCarouselID", "EventCarousel"},
    {"RBEEvents", "CarouselID", "EventCarousel"},
    {"FightCards", "EventCarouselID", "EventCarousel"},
    {"FactionWars", "OpenStateCarousel", "EventCarousel"},
    {"SBGEvents", "CarouselID", "EventCarousel"},
    {"PlayerLeague", "OneTimeOfferID", "Offers"},
    {"Offers", "HardCurrencyPackageID", "StoreData"},
};

// Asked for, and yet nothing to ship.
constexpr std::string_view kKnown[] = {
    "UI/Default", "Environment/LockerRoom",                                // materials, made by the code
    "Prefabs/Hub/StatsPanel", "Prefabs/frontEnd_inventory_menu",           // made from their classes
    "Prefabs/frontEnd_vip_point_reward_reveal_r25", "BGM/ReveVarur-FINAL", // nothing shows or plays them
    "UI/ErasAndStables/UI_GroupLogo_Era_HallOfFame",                       // only compared
    "UI/R39/Rune/SkillRune/SkillPlate_Oct2020_BreakRed_BlueintoPurple",    // of the developer's tools
};

// The test framework makes a new fixture for each test, so asked starts empty every time and a
// path is reported once per test, not once per run.
struct Names : EngineTest {
    bool Ships(const std::string& path)
    {
        // A path carries no extension, so each kind of file is tried in turn. Loading a sprite
        // comes last and happens only for names that neither a file nor an exemption has settled.
        for (const char* extension : {".json", ".png", ".jpg", ".svg", ".wav", ".score"})
            if (Content::Exists(path, extension)) return true;
        return MissingAssets::IsOptional(path) || std::ranges::count(kKnown, path) > 0 || Resources::Load<Sprite>(path);
    }
    void Ask(const std::string& path, const std::string& who)
    {
        // The insertion fails for a path that was asked for before, so only the first asker is
        // named. ADD_FAILURE lets the test go on, and one run lists all that is missing.
        if (asked.insert(path).second && !Ships(path)) ADD_FAILURE() << who << " asks for " << path << ", which doesn't ship";
    }
    static bool IsPutTogether(std::string_view table, std::string_view column)
    {
        return std::ranges::any_of(kPutTogether, [&](const auto& name) { return table == name.table && column == name.column; });
    }
    static bool IsPath(std::string_view text)
    {
        constexpr std::string_view kFolders[] = {
            "UI/", "Prefabs/", "Kit/", "Sounds/", "BGM/", "Environment/", "VFX/", "Animators/", "Widgets/"};
        // The character is taken as unsigned because isalnum is undefined for negative values,
        // which bytes beyond ASCII can have in a plain char. Dots, braces and commas aren't parts
        // of a path, so a format such as Prefabs/{0} is passed over.
        const auto isPart = [](unsigned char c) {
            return std::isalnum(c) || std::string_view("_-/ ").find(char(c)) != std::string_view::npos;
        };
        // The folder is checked first, which also rules out an empty text before back() is called
        // on it. A final underscore or slash marks the beginning of a longer name: UI/Book/ is no
        // path, UI/Default is one.
        return std::ranges::any_of(kFolders, [&](std::string_view folder) { return text.starts_with(folder); }) &&
               std::ranges::all_of(text, isPart) && text.back() != '_' && text.back() != '/';
    }
    // What stands between quotes, unless something is added to it.
    void AskForQuoted(const std::string& text, const std::string& who)
    {
        std::istringstream lines(text);
        for (std::string line; std::getline(lines, line);) {
            // Without slashes the first find gives npos, the largest value, so the line is kept.
            // Slashes behind the first quote don't make the line a comment either.
            if (line.find("//") < line.find('"')) continue; // a comment
            for (size_t begin = line.find('"'), end; begin != line.npos; begin = line.find('"', end + 1)) {
                end = line.find('"', begin + 1);
                // A quote without a partner on its line ends the search there; texts are not
                // followed across lines.
                if (end == line.npos) break;
                const std::string quoted = line.substr(begin + 1, end - begin - 1);
                // Only a plus sign one space behind the closing quote counts as adding, so keep
                // that spacing in code that builds names.
                if (!line.substr(end + 1).starts_with(" +") && IsPath(quoted)) Ask(quoted, who);
            }
        }
    }

    SampleContent content;
    std::set<std::string> asked;
};

} // namespace

TEST_F(Names, OfAssetsInTablesShip)
{
    // The tables are looked for beside the test program itself, so the working directory doesn't
    // matter.
    for (const auto& entry :
        std::filesystem::directory_iterator(std::filesystem::read_symlink("/proc/self/exe").parent_path() / "server-content/tables")) {
        const std::string table = entry.path().stem();
        // A cell may list several paths with something behind a colon: UI/A:2,UI/B:1 asks for UI/A
        // and UI/B. Text that doesn't look like a path is passed over.
        for (const Value& row : content.Table(table).List())
            for (const auto& [column, value] : row.Map())
                for (const std::string& part :
                    value.IsText() && !IsPutTogether(table, column) ? Split(value.Text(), ',') : List<std::string>())
                    if (const std::string name = Split(part, ':')[0]; IsPath(name)) Ask(name, table + "." + column);
    }
    // The columns left out above are checked here with their folders. Rows without the column or
    // with an empty cell ask for nothing, but any other text counts as a name, whatever it looks
    // like.
    for (const auto& [table, column, path] : kPutTogether)
        for (const Value& row : content.Table(table).List())
            if (const Value* name = row.Find(column); name && name->IsText() && !name->Text().empty())
                Ask(Format(path, name->Text()), std::string(table) + "." + column);
}

TEST_F(Names, OfAssetsInCodeAndTemplatesShip)
{
    const std::filesystem::path shipped = Files::PackagedFolder();
    // Templates and tables come from the packaged folder, code from the src folder next to it.
    // Both share one set of asked paths, so the asker that is reported is whichever file was read
    // first.
    for (const std::filesystem::path& folder : {shipped, shipped.parent_path() / "src"})
        for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
            const std::string kind = entry.path().extension();
            if ((kind != ".json" && kind != ".cpp" && kind != ".h") || entry.path().filename() == "drawings.json") continue;
            std::stringstream text;
            text << std::ifstream(entry.path()).rdbuf();
            AskForQuoted(text.str(), entry.path().filename());
        }
}

TEST_F(Names, OfRowsAreThere)
{
    std::set<std::string> named;
    for (const auto& [table, column, other] : kReferences)
        for (const Value& row : content.Table(table).List()) {
            const Value* id = row.Find(column);
            // An empty or absent reference is allowed; only a name that leads nowhere is an error.
            if (!id || !id->IsText() || id->Text().empty()) continue;
            named.insert(id->Text());
            EXPECT_TRUE(content.Row(other, id->Text())) << table << "." << column << " names " << id->Text();
        }
    // This carousel is named by the value of a parameter, not by a column, so it has to be added
    // before the search for unused rows.
    named.insert(content.Row("MiscParams", "PVE_OnBoardingCarousel_EventCarousel_ID")["Value"].Text());
    // Now the other way round: each carousel must be named somewhere, unless its link is the
    // advert action.
    for (const Value& row : content.Table("EventCarousel").List())
        EXPECT_TRUE(named.contains(row["ID"].Text()) || row["LinkUri"] == "dat.action.advert")
            << row["ID"].Text() << " is named by nothing";
}

// Two missing settings once hid 48 matches.
TEST_F(Names, OfHarderMatchesAreOnTheMap)
{
    // The chapters and parameters below come from the loaded tables, while the quests are read
    // straight from the content.
    LoadSampleTables();
    for (const int difficulty : {1, 2})
        for (const Value& quest : content.Table("Quest_" + std::to_string(difficulty)).List()) {
            const Ptr<ChapterData> chapter = ChapterDataManager::Instance().GetData(quest["A0"].Text());
            // The chapter is dereferenced next, so a missing one ends the test here, whereas a
            // closed difficulty is only noted and the loop goes on.
            ASSERT_TRUE(chapter) << quest["A0"].Text();
            if (chapter->QuestLine() == QuestLineEnum::FightCard) continue;
            EXPECT_TRUE(MiscParams::Instance().IsDifficultyOpen(difficulty, *chapter)) << quest["QuestID"].Text() << " at " << difficulty;
        }
}
