#pragma once
#include "engine/core/List.h"
#include "social/ChatEntryInfo.h"

// A member has achieved something that the whole faction hears of.
class MileStoneChatEntry : public ChatEntryInfo {
public:
    void Deserialize(const Value& message) override;
    bool Equals(const ChatEntryInfo& other) const override;

    std::string SSID;                        // the superstar in the picture
    std::string SSID_list, SSID_list_Player; // those of the other side and of the player, with commas between them
    List<std::string> SSIDs, SSIDs_Player;   // the same
    std::string TextureName;                 // of the milestone's picture
    std::string EventName, LevelName;        // text keys
    int Score = 0, RosterSize = 0;
};

// A member shows the trainers of one of his superstars.
class TrainerBuildsChatEntry : public ChatEntryInfo {
public:
    void Deserialize(const Value& message) override;
    bool Equals(const ChatEntryInfo& other) const override;

    std::string SSID; // the superstar, by its long id

protected:
    void AddFields(ValueMap& message) const override { message.Set("SSID", SSID); }
};
