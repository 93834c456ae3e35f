#pragma once
#include "engine/scene/Component.h"
#include "superstars/Forward.h"

class ChangeMentorScreen_R49;
class Image;
class MentorBonusIcon;
class MentorItemData;
class MultiViewScrollerController;
class Text;

// One superstar before a match: his mentor, and those who would help him more.
class MentorAvailableScroller_R49 : public Component {
    COMPONENT(MentorAvailableScroller_R49, Component)
public:
    void Populate(const Ptr<WrestlerItem>& wrestler, const Ref<ChangeMentorScreen_R49>& screen);
    const Ptr<WrestlerItem>& GetWrestler() const { return m_FilledWrestler; }
    Ptr<MentorItemData> FindMentor(std::string_view groupID) const;
    bool Concerns(std::string_view groupID) const; // the superstar himself or one of the mentors
    void SetSelected(const Ptr<MentorItemData>& mentor);
    void PlayEquipVFX();

    // Parts of the template
    Ref<Image> m_SuperstarIcon, m_SuperStarFrame, m_MentorSSIcon, m_MentorSSFrameIcon;
    Ref<Text> m_SuperstarName, m_SuperstarTitle, m_EquippedStatusText, m_BonusAmountText, m_MentorAvailableStatusText;
    Ref<SceneObject> m_HasMentorSection, m_MentorHasNoEffectToBattleModeBackground;
    Ref<MentorBonusIcon> m_BonusIcon;
    Ref<MultiViewScrollerController> m_ScrollerController;

private:
    void ShowCurrentMentor(bool isUnlocked, bool hasCandidates);

    Ptr<WrestlerItem> m_FilledWrestler;
    List<Ptr<MentorItemData>> m_mentors;
};
