#include "localserver/battle/BattleSetup.h"
#include "localserver/LocalServer.h"
#include "localserver/PlayerFile.h"
#include "localserver/SampleContent.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>
#include <optional>

static const char kHelp[] = R"(Usage: localserver [options]
  --port N           8790 otherwise; 0 takes a free one
  --settings FOLDER  writes settings there with which the game finds this server
  --keep FILE        reads the player from this file, if it is there, and writes the player back soon after each change
  --beginner         starts with a player who has never played before, in place of the sample player
  --ahead HOURS      has its clock so far ahead of the machine's: 72 shows what comes in three days
  --battle JSON      sets up the next battle: '{"marker": 21}' pins with the next blow (battle/BattleSetup.h)
)";

static void Overwrite(Value player, const Value& changes)
{
    for (const auto& [key, value] : changes.Map()) player.Set(key, value);
}

// In the server's own books; the keys tell the kinds of books and chapters apart.
static Value FirstQuestInBooks(const char* ofBook, const char* ofChapter)
{
    for (const Value& book : SampleContent().Table("Books").List())
        for (const Value& chapter : book["ch0"].List())
            if (book.Contains(ofBook) && chapter.Contains(ofChapter)) return chapter["c12"][0]["n1"];
    return nullptr;
}

// The quest that somebody wants to see: by its name, or the first one of a kind of match. None otherwise.
static Value QuestToSee(const std::string& battle)
{
    const BattleServer::BattleSetup setup = battle.empty() ? BattleServer::BattleSetup() : BattleServer::BattleSetup::Read(battle);
    if (!setup.quest.empty()) return setup.quest;
    if (setup.kind.empty()) return nullptr;
    if (setup.kind == "Scoring") return FirstQuestInBooks("b1", "c20");
    if (setup.kind == "Timed") return FirstQuestInBooks("b13", "c1");
    for (const Value& quest : SampleContent().Table("Quest").List())
        for (const char* column : {"A2", "A3"})
            if (const Value* kinds = quest.Find(column); kinds && kinds->To<std::string>().find(setup.kind) != std::string::npos)
                return quest["QuestID"];
    return nullptr;
}

// The sample player's superstars win nearly every match before this quest, and lose most of those that come much later.
static Value WonBySamplePlayer()
{
    constexpr char kNext[] = "Q_HRB_005";
    constexpr int kAllStars = 3;
    Value won = ValueMap{};
    for (const Value& quest : SampleContent().Table("Quest").List()) {
        if (quest["QuestID"].Text() == kNext) break;
        won.Set(quest["QuestID"].Text(), kAllStars);
    }
    return won;
}

// Until one of the signals comes. A crash or a power cut costs a few seconds of play, and a full disk is told once.
static void KeepUntil(const sigset_t& endings, PlayerFile* file, const LocalServer& server)
{
    constexpr timespec kInterval{2, 0};
    std::string told;
    while (sigtimedwait(&endings, nullptr, &kInterval) < 0) {
        try {
            if (file) file->Save(server.PlayerAsJson());
            told.clear();
        } catch (const std::exception& error) {
            if (told != error.what()) std::fprintf(stderr, "The player is not saved: %s\n", error.what());
            told = error.what();
        }
    }
}

int main(int argc, char** argv)
{
    int port = 8790;
    std::string settings, keep, battle;
    bool isBeginner = false;
    int hoursAhead = 0;
    for (int i = 1; i < argc; i++) {
        const std::string_view option = argv[i];
        const bool hasValue = i + 1 < argc;
        if (option == "--port" && hasValue) port = std::atoi(argv[++i]);
        else if (option == "--settings" && hasValue) settings = argv[++i];
        else if (option == "--keep" && hasValue) keep = argv[++i];
        else if (option == "--battle" && hasValue) battle = argv[++i];
        else if (option == "--ahead" && hasValue) hoursAhead = std::atoi(argv[++i]);
        else if (option == "--beginner") isBeginner = true;
        else {
            std::fputs(kHelp, stderr);
            return 2;
        }
    }

    // Blocked before the server's thread exists, so that they arrive here and nowhere else.
    sigset_t endings;
    sigemptyset(&endings);
    for (int ending : {SIGINT, SIGTERM, SIGHUP}) sigaddset(&endings, ending);
    pthread_sigmask(SIG_BLOCK, &endings, nullptr);

    try {
        std::optional<PlayerFile> file;
        if (!keep.empty()) file.emplace(keep);
        LocalServer server(port);
        server.GoAhead(hoursAhead);
        if (isBeginner) Overwrite(server.player, SampleContent().NewBeginner());
        else server.player.Set("quests", WonBySamplePlayer());
        // What the file lacks stays as the sample player has it: the sample grows with the game.
        if (const Value kept = file ? file->Read() : Value()) Overwrite(server.player, kept);
        if (!settings.empty()) server.WriteSettings(settings);
        if (!battle.empty()) server.NextBattle(battle);
        server.player.Set("next_quest", QuestToSee(battle));
        server.OnBattleEnd([](const std::string& setup) {
            std::printf("A battle has ended. To see it again: --battle '%s'\n", setup.c_str());
            std::fflush(stdout);
        });
        std::printf("The local game server answers at %s\n", server.Url().c_str());
        std::fflush(stdout);

        KeepUntil(endings, file ? &*file : nullptr, server);
        server.Settle(1); // the game's last save
        for (const std::string& complaint : server.Complaints()) std::fprintf(stderr, "%s\n", complaint.c_str());
        if (file) file->Save(server.PlayerAsJson());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
