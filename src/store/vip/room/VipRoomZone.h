#pragma once
#include "engine/scene/Component.h"
#include "store/vip/VIPFunctionData.h"

class Image;
class Text;

// A corner of the VIP room: one thing that VIPs may do. It is marked as new until the player has tapped on it.
class VipRoomZone : public Component {
    COMPONENT(VipRoomZone, Component)
public:
    void UpdateData();
    void OnClick();
    static bool IsOpened(VIPFunctionType type);
    static void MarkOpened(VIPFunctionType type);

    VIPFunctionType functionType = VIPFunctionType::None;

private:
    Ref<Image> icon;
    Ref<Text> title;
    Ref<SceneObject> newMark, lockMark;
};
