#pragma once
#include "engine/core/Routine.h"
#include "engine/scene/Component.h"

class ChannelList;
class ChatChannel;
class ChatEntryInfo;
class ChatScrollerController;
class ScrollerDataBase;
enum class ChatChannelType : int;

// Shows a channel as a list while it is there: chats and logs derive from it, and say what their rows are.
class ChannelListController : public Component {
    COMPONENT(ChannelListController, Component)
public:
    void JumpUp();
    void JumpBack();

    void OnCreated() override;
    void OnEnabled() override;
    void OnDisabled() override;
    void OnAfterAnimation() override;

    Ref<ChatScrollerController> chatScrollerController;
    Ref<SceneObject> Spinner_Root, empty;          // while older lines come; in place of the list
    Ref<SceneObject> JumpToButton, JumpBackButton; // shown where they lead somewhere

protected:
    virtual ChatChannelType GetChannelType() const = 0;
    virtual Ptr<ScrollerDataBase> MakeRow(const Ptr<ChatEntryInfo>& entry) = 0; // none: it isn't shown
    Ptr<ChatChannel> GetChannel() const;                                        // none without the registry
    void ShowChannel(bool isShown);

    Ptr<ChannelList> m_list;

private:
    Routine FollowSoon();
    void OnUserChanged(const std::string& playerId);

    RoutineHandle m_opening;
};
