/*
 * Starts a program, looked up in the search path, without waiting for it to end.
 */
#include "engine/system/Program.h"

#include "engine/system/App.h"

#include <spawn.h>
#include <sys/wait.h>
#include <thread>
#include <unistd.h>
#include <vector>

bool StartProgram(std::string program, List<std::string> words)
{
    if (!App::GetWindow()) return true; // nobody looks
    // These pointers lead into program and words, this call's own copies, which must stay
    // unchanged until the spawn returns.
    std::vector<char*> arguments{program.data()};
    for (std::string& word : words) arguments.push_back(word.data());
    arguments.push_back(nullptr);
    pid_t child;
    if (posix_spawnp(&child, program.c_str(), nullptr, nullptr, arguments.data(), environ) != 0) return false;
    std::thread([child] { waitpid(child, nullptr, 0); }).detach(); // or it would stay in the list of processes
    return true;
}
