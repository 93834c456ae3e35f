#include "localserver/LocalServer.h"

#include <cstdio>
#include <cstdlib>
#include <csignal>
#include <exception>
#include <unistd.h>

// ./play --server [port]
int main(int argc, char** argv)
{
    try {
        LocalServer server(argc > 1 ? std::atoi(argv[1]) : 8790);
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
