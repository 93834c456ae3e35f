#pragma once
#include "engine/core/Enum.h"
#include "engine/scene/Component.h"

class ChapterData;

// Spots of the screens that a quest of the newbie line may light.
ENUM(NewbieTorvoQuestBadge, None = 0, BattleButton, RosterButton, TheRoadCard, LTTourCard, BookCard, ChapterCard, CityNode,
    RosterSSThumbnail, DailyMissionIcon, FreeBagIcon, SSPortrait, SSManageButton, LevelUpButton, SSClassIcon, SSMoveTab, SSMoveItem,
    EnhanceButton, MapGoButton, StartBattleButton)

// Lights its spot while the quest on which the player wants to be led asks for it. It follows the quest by itself; screens only tell
// whether their spot would help.
class NewbieTorvoQuestBadgeManager_R33 : public Component {
    COMPONENT(NewbieTorvoQuestBadgeManager_R33, Component)
public:
    void Populate(bool preCondition);
    void ShowWhenQuestClaimable();                                   // in place of that
    static bool CheckBattleTorvoMission(const ChapterData& chapter); // that quest is done there

    void OnEnabled() override;
    void OnDisabled() override;

    NewbieTorvoQuestBadge QuestBadge = NewbieTorvoQuestBadge::None;
    Ref<SceneObject> mObjBadge;
    bool isForPrize = false; // it shows while a finished quest's prize waits

private:
    void Refresh();

    bool m_helps = true;
};

// How screens hold one that may be missing.
struct TorvoBadgeData {
    RECORD(TorvoBadgeData)
    void Populate(bool preCondition) const
    {
        if (TorvoBadge) TorvoBadge->Populate(preCondition);
    }
    void ShowBadgeWhenQuestClaimable() const
    {
        if (TorvoBadge) TorvoBadge->ShowWhenQuestClaimable();
    }
    Ref<NewbieTorvoQuestBadgeManager_R33> TorvoBadge;
};
