#pragma once
#include "social/ChatEntryInfo.h"

// What a faction's members say about healing each other's superstars: the servers write it, the chat shows it.
// One call for help is known by who asks, for whom, and when.
class AllianceHelpEntry : public ChatEntryInfo {
public:
    void Deserialize(const Value& message) override;
    bool Equals(const ChatEntryInfo& other) const override;
    bool IsAbout(const AllianceHelpEntry& other) const; // the same call

    std::string WrestlerId; // as the tables name it

protected:
    explicit AllianceHelpEntry(EType type) { Type = type; }
};

// Somebody asks for help.
class AllianceHelpChat : public AllianceHelpEntry {
public:
    AllianceHelpChat() : AllianceHelpEntry(EType::AllianceHelp) {}
    void Deserialize(const Value& message) override;
    bool Equals(const ChatEntryInfo& other) const override;

    bool IsExpired() const;
    bool IsComplete() const { return ProgressCurrent >= ProgressMax; }
    bool IsActive() const { return !SelfClicked && !IsExpired() && !IsComplete(); }
    bool CanClick() const { return !isUser && IsActive(); }

    std::string WrestlerName;
    int ProgressCurrent = 0, ProgressMax = 0;
    DateTime TimeExpire;      // UTC
    bool SelfClicked = false; // the player has helped already
};

// Somebody has helped.
class AllianceHelpUpdate : public AllianceHelpEntry {
public:
    AllianceHelpUpdate() : AllianceHelpEntry(EType::AllianceHelpUpdate) {}
    void Deserialize(const Value& message) override;
    bool Equals(const ChatEntryInfo& other) const override;

    std::string helperPlayerId;
    int ProgressCurrent = 0, ProgressMax = 0;
};

// Nobody needs to help any more.
class AllianceHelpRemove : public AllianceHelpEntry {
public:
    AllianceHelpRemove() : AllianceHelpEntry(EType::AllianceHelpRemove) {}
};
