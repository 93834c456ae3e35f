#include "localserver/PlayerFile.h"

#include "engine/core/Json.h"
#include "engine/system/Files.h"

#include <cstdio>
#include <fcntl.h>
#include <stdexcept>
#include <sys/file.h>
#include <unistd.h>

// The file itself is replaced with each save, so the lock stands beside it.
static int Lock(const std::string& path)
{
    Files::Append(path, ""); // makes it
    const int lock = open(path.c_str(), O_RDWR | O_CLOEXEC);
    if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0) return lock;
    if (lock >= 0) close(lock);
    throw std::runtime_error("The game is running already.");
}

PlayerFile::PlayerFile(std::string path) : m_path(std::move(path)), m_lock(Lock(m_path + ".lock")) {}
PlayerFile::~PlayerFile() { close(m_lock); }

Value PlayerFile::Read()
{
    const std::string copy = m_path + ".before";
    std::string text;
    if (!Files::TryRead(m_path, text)) {
        Files::Delete(copy); // of somebody whom the player has deleted
        return {};
    }
    if (const Value player = Json::Parse(text); player.IsMap()) {
        Files::Write(copy, text, Files::Access::OwnerOnly);
        return player;
    }
    Files::Move(m_path, m_path + ".damaged");
    const Value before = Files::TryRead(copy, text) ? Json::Parse(text) : Value();
    std::fprintf(stderr, "%s is damaged and was kept as %s.damaged. The game %s.\n", m_path.c_str(), m_path.c_str(),
        before.IsMap() ? "goes on from where it last began" : "begins anew");
    return before.IsMap() ? before : Value();
}

void PlayerFile::Save(const std::string& json)
{
    if (json == m_saved) return;
    Files::Write(m_path, json, Files::Access::OwnerOnly);
    m_saved = json;
}
