#pragma once
#include <string>

// Times a phase of the start, from construction to Done, for the analytics. With "--times" on the command line it is printed, too.
class StartUpPhase {
public:
    explicit StartUpPhase(const char* label);
    void Done(const std::string& dataSize = "0") const; // megabytes of the reply

    static void ProbeMemory(const char* detail); // around the loading of the tables
    static void PrintResidentMemory();           // the most that the process has had so far

private:
    const char* m_label;
    double m_started;
};
