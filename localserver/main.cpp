#include "engine/core/Json.h"
#include "engine/system/Files.h"
#include "localserver/LocalServer.h"
#include "localserver/SampleContent.h"

#include <csignal>
#include <cstdio>
#include <cstdlib>
#include <exception>

static const char kHelp[] = R"(Usage: localserver [options]
  --port N           8790 otherwise; 0 takes a free one
  --settings FOLDER  writes settings there with which the game finds this server
  --keep FILE        reads the player from this file, if it is there, and writes the player back at the end
  --beginner         starts with a player who has never played before, in place of the sample player
  --battle JSON      sets up the next battle: '{"marker": 21}' pins with the next blow (battle/BattleSetup.h)
)";

static void Overwrite(Value player, const Value& changes)
{
    for (const auto& [key, value] : changes.Map()) player.Set(key, value);
}

// What the file lacks stays as the sample player has it: the sample grows with the game.
static void Restore(Value player, const std::string& file)
{
    std::string text;
    if (!Files::TryRead(file, text)) return;
    const Value kept = Json::Parse(text);
    if (!kept.IsMap()) throw std::runtime_error(file + " is damaged. Delete it to begin anew.");
    Overwrite(player, kept);
}

int main(int argc, char** argv)
{
    int port = 8790;
    std::string settings, keep, battle;
    bool isBeginner = false;
    for (int i = 1; i < argc; i++) {
        const std::string_view option = argv[i];
        const bool hasValue = i + 1 < argc;
        if (option == "--port" && hasValue) port = std::atoi(argv[++i]);
        else if (option == "--settings" && hasValue) settings = argv[++i];
        else if (option == "--keep" && hasValue) keep = argv[++i];
        else if (option == "--battle" && hasValue) battle = argv[++i];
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
        Value player;
        {
            LocalServer server(port);
            player = server.player;
            if (isBeginner) Overwrite(player, SampleContent().NewBeginner());
            if (!keep.empty()) Restore(player, keep);
            if (!settings.empty()) server.WriteSettings(settings);
            if (!battle.empty()) server.NextBattle(battle);
            server.OnBattleEnd([](const std::string& setup) {
                std::printf("A battle has ended. To see it again: --battle '%s'\n", setup.c_str());
                std::fflush(stdout);
            });
            std::printf("The local game server answers at %s\n", server.Url().c_str());
            std::fflush(stdout);

            int ending;
            sigwait(&endings, &ending);
            server.Settle(1); // the game's last save
            for (const std::string& complaint : server.Complaints()) std::fprintf(stderr, "%s\n", complaint.c_str());
        }
        if (!keep.empty()) Files::Write(keep, Json::Write(player, Json::Layout::Indented), Files::Access::OwnerOnly);
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
