#include "localserver/PlayerFile.h"

#include "engine/core/Json.h"
#include "engine/system/Files.h"
#include "localserver/Answers.h"

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <fcntl.h>
#include <filesystem>
#include <stdexcept>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

// The file itself is replaced with each save, so the lock stands beside it.
static int Lock(const std::string& path)
{
    Files::Append(path, ""); // makes it, and its folder
    const int lock = open(path.c_str(), O_RDWR | O_CLOEXEC);
    if (lock >= 0) fchmod(lock, 0600); // whoever can open it can keep the player out
    if (lock >= 0 && flock(lock, LOCK_EX | LOCK_NB) == 0) return lock;
    if (lock >= 0) close(lock);
    throw std::runtime_error("The game is running already.");
}

// A hand may have written a number into the file that no amount and no moment can be. It would stop whoever reads it.
static Value Bounded(const Value& value)
{
    if (value.IsList()) {
        for (Value& each : value.List()) each = Bounded(each);
    } else if (value.IsMap()) {
        for (const auto& [key, each] : ValueMap(value.Map())) value.Set(key, Bounded(each));
    } else if (value.IsNumber() && std::abs(value.To<double>()) > 1e18) {
        return 0;
    }
    return value;
}

// A moment of the last weeks, in seconds or the finer units of chats and channels. What was bought lasts as long as it was promised.
static Value MoveBack(const Value& value, int64_t after, int64_t until, int64_t by)
{
    if (value.IsList()) {
        for (Value& each : value.List()) each = MoveBack(each, after, until, by);
    } else if (value.IsMap()) {
        for (const auto& [key, each] : ValueMap(value.Map()))
            if (key != "vip_end" && key != "subscription_end") value.Set(key, MoveBack(each, after, until, by));
    } else if (value.IsNumber()) {
        for (const int64_t unit : {1, 1'000, 10'000'000})
            if (const int64_t time = value.To<int64_t>(); time / unit > after && time / unit <= until) return time - by * unit;
    }
    return value;
}

// Whoever has played with a clock that was ahead would else find his superstars ill, and all others silent, until that day comes.
static void ForgetWrongClock(const Value& player)
{
    const Value* const visit = player.Find("last_visit");
    const int64_t now = NowSeconds(), last = visit && visit->IsNumber() ? visit->To<int64_t>() : 0;
    const int64_t until = last + std::min(last - now, kSecondsPerDay); // he may have stayed for hours
    if (last <= now + 3600) return;
    const auto moveBack = [&](const Value& moments) { MoveBack(moments, std::max(now, last - 40 * kSecondsPerDay), until, until - now); };
    moveBack(player);
    const Value* const notes = player.Find("client_data"); // the game's own, as a text: up to when he has read the chats
    const Value read = notes && notes->IsText() ? Bounded(Json::Parse(notes->Text())) : Value();
    if (!read.IsMap()) return;
    moveBack(read);
    player.Set("client_data", Json::Write(read));
}

// Null for what is no player, though it may be sound JSON.
static Value ReadPlayer(const std::string& text)
{
    const Value player = Bounded(Json::Parse(text));
    return player.IsMap() && player.Contains("id") ? player : Value();
}

// Each save replaces the file, and would replace a link to it.
static std::string FollowLinks(const std::string& path)
{
    std::error_code error; // of one that leads nowhere: reading tells of it
    const std::filesystem::path target = std::filesystem::canonical(path, error);
    return error ? path : target.string();
}

static bool IsThere(const std::string& path) // also as a link to a disk that is away
{
    return std::filesystem::exists(std::filesystem::symlink_status(path));
}

PlayerFile::PlayerFile(std::string path) : m_path(FollowLinks(path)), m_lock(Lock(m_path + ".lock")) {}
PlayerFile::~PlayerFile() { close(m_lock); }

Value PlayerFile::Read()
{
    const std::string copy = m_path + ".before";
    if (!IsThere(m_path)) {
        Files::Delete(copy); // of somebody whom the player has deleted
        return {};
    }
    const std::string text = Files::Read(m_path); // throws when it is another user's, for example: nobody new may take its place
    if (const Value player = ReadPlayer(text)) {
        try {
            Files::Write(copy, text, Files::Access::OwnerOnly);
        } catch (const FileError& error) { // he can play on a full disk, too: the game tells him of it
            std::fprintf(stderr, "%s\n", error.what());
        }
        ForgetWrongClock(player);
        return player;
    }
    std::string kept = m_path + ".damaged", before;
    for (int number = 2; IsThere(kept); number++) kept = m_path + ".damaged" + std::to_string(number);
    const bool hasCopy = Files::TryRead(copy, before) && ReadPlayer(before);
    if (hasCopy) { // takes the place in one step: the server may die at any moment
        Files::Write(kept, text, Files::Access::OwnerOnly);
        Files::Move(copy, m_path);
    } else {
        Files::Move(m_path, kept);
    }
    std::fprintf(stderr, "%s is damaged and was kept as %s. The game %s.\n", m_path.c_str(), kept.c_str(),
        hasCopy ? "goes on from where it last began" : "begins anew");
    return hasCopy ? Read() : Value();
}

void PlayerFile::Save(const std::string& json)
{
    if (json == m_saved) return;
    Files::Write(m_path, json, Files::Access::OwnerOnly);
    m_saved = json;
}
