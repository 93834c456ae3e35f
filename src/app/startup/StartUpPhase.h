#pragma once
#include <string>

// Times a phase of the start, from construction to Done, for the analytics. With "--times" on the command line it is printed, too.
// Meanwhile frames follow each other quickly, as most steps wait for the next one, but never for long.
class StartUpPhase {
public:
    explicit StartUpPhase(const char* label);
    StartUpPhase(const StartUpPhase&) = delete;
    ~StartUpPhase();
    void Done(const std::string& dataSize = "0") const; // megabytes of the reply

    static void ProbeMemory(const char* detail); // around the loading of the tables
    static void PrintResidentMemory();           // the most that the process has had so far

private:
    const char* m_label;
    double m_started;
};
