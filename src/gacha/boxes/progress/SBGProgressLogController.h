#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class ChannelList;
class ChatChannel;
class ChatScrollerController;

// The log of the open social box, the newest line at the bottom. Older ones come when the player pulls the list down.
class SBGProgressLogController : public Component {
    COMPONENT(SBGProgressLogController, Component)
public:
    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;

    Ref<ChatScrollerController> chatScrollerController;
    Ref<SceneObject> Spinner_Root, empty; // while older ones come; in place of the list

private:
    Routine Show(Ptr<ChatChannel> channel);

    Ptr<ChannelList> m_list;
};
