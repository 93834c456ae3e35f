#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Text;
class WrestlerTileScript;

// One whose contract may end.
class BreakTrainerTile_R45 : public Component {
    COMPONENT(BreakTrainerTile_R45, Component)
public:
    using SelectCallback = Callback<const Ref<BreakTrainerTile_R45>&>;

    void PopulateTrainee(const Ptr<WrestlerItem>& superstar, SelectCallback select);
    void UpdateSelectStatus(const Ref<BreakTrainerTile_R45>& selected, bool selectToRemove);
    void OnSelectTrainee();
    const Ptr<WrestlerItem>& GetWrestler() const { return wrestler; }

    Ref<Text> nameValue, nickNameValue;
    Ref<SceneObject> selectedObj, disableObj, breakBadge; // the badge marks contracts that end
    Ref<WrestlerTileScript> mTile;

private:
    Ptr<WrestlerItem> wrestler;
    SelectCallback selectCallback;
};
