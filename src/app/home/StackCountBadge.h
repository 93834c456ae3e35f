#pragma once
#include "app/profile/StackCountManager.h"

class Text;

// The dot on a button that tells how many things wait behind it.
class StackCountBadge : public Component {
    COMPONENT(StackCountBadge, Component)
public:
    void OnEnabled() override;
    void OnDisabled() override;

private:
    StackCountType Counted() const;
    void Show(int count);

    List<StackCountType> counters; // their sum is shown
    Ref<SceneObject> badge;
    Ref<Text> label;
};
