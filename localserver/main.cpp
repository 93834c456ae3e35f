#include "localserver/LocalServer.h"

#include <cstdio>
#include <cstdlib>
#include <csignal>
#include <exception>
#include <unistd.h>

// localserver [port [folder [beginner]]]
// Port 0 takes a free one. The folder gets settings with which the game finds this server.
// The sample player has played before, unless a beginner is asked for.
int main(int argc, char** argv)
{
    try {
        LocalServer server(argc > 1 ? std::atoi(argv[1]) : 8790);
        if (argc > 2) server.WriteSettings(argv[2]);
        server.player.Set("beginner", argc > 3 && std::string_view(argv[3]) == "beginner");
        std::printf("The local game server answers at %s\n", server.Url().c_str());
        std::fflush(stdout);
        std::signal(SIGINT, [](int) {});
        std::signal(SIGTERM, [](int) {});
        pause();
        for (const std::string& complaint : server.Complaints()) std::fprintf(stderr, "%s\n", complaint.c_str());
    } catch (const std::exception& error) {
        std::fprintf(stderr, "%s\n", error.what());
        return 1;
    }
}
