#pragma once
#include "app/profile/inventory/InventoryType.h"
#include "engine/scene/Component.h"

class AudioClip;
class InventoryController;
class Text;

// A plain entry of a menu that chooses the kind of items in the inventory around it.
class InventoryDropDownItem : public Component {
    COMPONENT(InventoryDropDownItem, Component)
public:
    void Populate(InventoryType type);
    void OnClickDropDownItem();

private:
    Ref<Text> mLabel;
    Ref<SceneObject> mStackObj;
    Ref<InventoryController> inventoryController;
    Ptr<AudioClip> clickSound;
    InventoryType Type = InventoryType::Loot;
};
