#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

// The mentor of a superstar in a line-up and what he adds in this match; or a hint that somebody could. A tap changes mentors.
class MentorSlotPrematchScreen_R49 : public Component {
    COMPONENT(MentorSlotPrematchScreen_R49, Component)
public:
    void UpdateUI(const Ptr<WrestlerItem>& target, const List<Ptr<WrestlerItem>>& lineup);
    bool IsShowingMentorWarning() const; // the hint
    void SetPreventClick() { clickable = false; }
    void SetHideIfNoMentorEquipped() { hideIfNoMentorEquipped = true; }
    void OnClick();

    Ptr<WrestlerItem> baseWrestlerItem; // only its mentor is changed by a tap; none: those of the whole line-up
    bool clickable = true;
    bool hideIfNoMentorEquipped = false; // shows a bonus or nothing
};
