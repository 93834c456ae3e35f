#pragma once
#include "core/Singleton.h"
#include "engine/core/Routine.h"

class GrabBag;

// Opens a bag that the player owns, from wherever it stands.
class InventoryOpenController : public ZQXSingleton<InventoryOpenController> {
    COMPONENT(InventoryOpenController, ZQXSingleton<InventoryOpenController>)
public:
    // `league`: for which league it was given, or 0. With `isFreeBag` each step is reported.
    static void GrabBag(const Ptr<::GrabBag>& bag, int league, bool isFreeBag);
    void SetInputLock(bool locked); // all openings share one lock

    void OnDestroyed() override;

private:
    Routine DoOpenGrabBag(Ptr<::GrabBag> bag, int league, bool isFreeBag);
    bool mInputLock = false;
};
