#pragma once
#include "engine/scene/Component.h"

class Text;

// A row in the list of blocked players. A tap offers to hear from that one again.
class LRUIBlockedUserItem : public Component {
    COMPONENT(LRUIBlockedUserItem, Component)
public:
    void Populate(const std::string& playerId, const std::string& name);
    void OnClicked();
    void OnUnblockUser();

    Ref<Text> Name;
    std::string UUID;
};
