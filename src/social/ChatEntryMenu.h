#pragma once
#include "engine/core/Math.h"
#include "engine/core/Ptr.h"

class ChatEntryInfo;
class SceneObject;

// What the player may do about those who have written something.
namespace ChatEntryMenu {

struct Choices {
    bool showsFaction = false;  // leads to the faction, if he belongs to it
    bool onlyLooks = false;     // at the player's card
    bool isApplication = false; // he would like to join
};
// Opens beside the line, unless there is nothing to choose. The list may show another line there by the time of the answer.
void Open(const Ptr<ChatEntryInfo>& entry, const SceneObject& line, const Choices& choices);

void ShowProfile(const ChatEntryInfo& entry, bool isApplication);
void Block(const ChatEntryInfo& entry);
void Report(const Ptr<ChatEntryInfo>& entry); // and blocks him, once the server has heard it

} // namespace ChatEntryMenu
