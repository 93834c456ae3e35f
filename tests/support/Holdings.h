#pragma once
#include "engine/core/List.h"

#include <string>

// What the program holds at this moment. Two of them tell whether something is left behind:
//
//     const Holdings before;
//     ...
//     Holdings().ExpectNoMoreThan(before);
struct Holdings {
    Holdings();
    void Print(const char* when) const;
    void ExpectNoMoreThan(const Holdings& before) const;

    int objects;
    int tables = 0, rows = 0;
    List<std::string> files; // all that are open, except sockets
    int sockets = 0;
    long kilobytes;

private:
    void ListOpenFiles();
};
