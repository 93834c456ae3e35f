#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class Image;
class MentorBonusIcon;
class Text;

// The mentor of a superstar in a line-up and what he adds in this match; or a hint that somebody could. A tap changes mentors.
class MentorSlotPrematchScreen_R49 : public Component {
    COMPONENT(MentorSlotPrematchScreen_R49, Component)
public:
    void UpdateUI(const Ptr<WrestlerItem>& target, const List<Ptr<WrestlerItem>>& lineup);
    bool IsShowingMentorWarning() const; // the hint
    void SetPreventClick() { clickable = false; }
    void SetHideIfNoMentorEquipped() { hideIfNoMentorEquipped = true; }
    void OnClick();

    static void PopulateWrestlerIcon(const WrestlerItem& wrestler, const Ref<Image>& portrait, const Ref<Image>& frame);

    Ptr<WrestlerItem> baseWrestlerItem; // only its mentor is changed by a tap; none: those of the whole line-up
    bool clickable = true;
    bool hideIfNoMentorEquipped = false; // shows a bonus or nothing

    // Parts of the template
    Ref<SceneObject> m_Background, m_HasBonusSection, m_NoBonusSection;
    Ref<Image> m_MentorIcon, m_MentorFrameIcon;
    Ref<MentorBonusIcon> m_BonusIcon;
    Ref<Text> m_BonusAmount;

private:
    void SetActiveParentState(bool hasBonus, bool isHinting);
};
