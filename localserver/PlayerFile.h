#pragma once
#include "engine/core/Value.h"

#include <string>

// The player between two runs of the server. One server at a time has the file: two would each undo what the other's player has done.
class PlayerFile {
public:
    explicit PlayerFile(std::string path); // throws when another server has it
    PlayerFile(const PlayerFile&) = delete;
    ~PlayerFile();

    // Null without a player. A damaged file is moved aside, as the player reads in the log, and the one of the last start counts.
    Value Read();
    void Save(const std::string& json); // when it has changed; throws FileError

private:
    const std::string m_path;
    std::string m_saved;
    int m_lock;
};
