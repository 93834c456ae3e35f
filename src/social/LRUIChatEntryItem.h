#pragma once
#include "engine/scene/Component.h"

class ChatEntryInfo;
class Image;
class Text;

// A line of the chat of everybody: the player's own on the right, others on the left.
class LRUIChatEntryItem : public Component {
    COMPONENT(LRUIChatEntryItem, Component)
public:
    void SetPlayerEntry(const Ptr<ChatEntryInfo>& entry);
    void SetOtherEntry(const Ptr<ChatEntryInfo>& entry);
    void UpdateTimeStamp();
    const Ptr<ChatEntryInfo>& ChatEntry() const { return savedEntry; }

    void OnClicked(); // what may be done about its sender

    void OnFrame() override;

private:
    void Show(const Ptr<ChatEntryInfo>& entry, bool isOwn);

    Ref<SceneObject> PlayerObject, OtherObject;
    Ref<Text> PlayerChatText, OtherPlayerName, OtherChatText, PlayerTimeStamp, OtherTimeStamp;
    Ref<Image> face; // of who has written it
    Ptr<ChatEntryInfo> savedEntry;
    float m_age = 0; // seconds since the time was written
};
