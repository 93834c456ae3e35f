#pragma once
#include "core/Singleton.h"

class GrabBag;

// Opens bags of the inventory.
class InventoryOpenController : public Singleton<InventoryOpenController> {
    COMPONENT(InventoryOpenController, Singleton<InventoryOpenController>)
public:
    static void GrabBag(const Ptr<::GrabBag>& bag, int league, bool isFreeBag);
};
