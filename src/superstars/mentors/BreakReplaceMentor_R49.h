#pragma once
#include "engine/core/Callback.h"
#include "engine/scene/Component.h"

class Text;

// What can be done with a mentor who stands in his place: three buttons and the price of the last one.
class BreakReplaceMentor_R49 : public Component {
    COMPONENT(BreakReplaceMentor_R49, Component)
public:
    void UpdateUI(int64_t removeCost, Callback<> manage, Callback<> replace, Callback<> remove);
    void OnClickManager() { Answer(onclickManagerCallback); }
    void OnClickReplace() { Answer(onclickReplaceCallback); }
    void OnClickRemove() { Answer(onclickRemoveCallback); }

    Ref<Text> lbCost;

private:
    void Answer(Callback<> chosen);

    Callback<> onclickManagerCallback, onclickReplaceCallback, onclickRemoveCallback;
};
