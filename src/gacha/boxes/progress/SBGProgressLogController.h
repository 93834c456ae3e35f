#pragma once
#include "engine/core/List.h"
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class ChatChannel;
class ChatEntryInfo;
class ChatScrollerController;
class ScrollerDataBase;

// The log of the open social box, the newest line at the bottom. Older ones come when the player pulls the list down.
class SBGProgressLogController : public Component {
    COMPONENT(SBGProgressLogController, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;

    Ref<ChatScrollerController> chatScrollerController;
    Ref<SceneObject> Spinner_Root, empty; // while older ones come; in place of the list

private:
    void Listen(bool listens);
    Routine Show();
    void Reload();
    void OnMessageAdd(const Ptr<ChatEntryInfo>& entry, int direction);
    void OnLoadStatusChanged(bool isLoading);
    void Refresh(bool jumpsToEnd, int direction);
    bool IsAtBottom() const;

    Ptr<ChatChannel> m_channel;
    List<Ptr<ScrollerDataBase>> factionMessageTileList;
    bool firstChatRefresh = true;
};
