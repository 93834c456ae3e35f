#pragma once
#include "engine/scene/Component.h"

class Sprite;

// Lets go of a downloaded picture together with the object that shows it. The memory of a destroyed image stays for minutes,
// and would keep the picture as long.
class AutoDestroyODL : public Component {
    COMPONENT(AutoDestroyODL, Component)
public:
    void StoreSP(Ptr<Sprite> sprite); // in place of the one before
    void ForceClear();

    void OnDestroyed() override;

    bool forceClear = true;

private:
    Ptr<Sprite> Sp;
};
