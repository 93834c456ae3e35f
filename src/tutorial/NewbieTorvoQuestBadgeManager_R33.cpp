#include "tutorial/NewbieTorvoQuestBadgeManager_R33.h"

#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/NewbieTorvoQuestData_R33.h"
#include "ui/TemplateParts.h"

DESCRIBE(NewbieTorvoQuestBadgeManager_R33) { FIELDS(QuestBadge, mObjBadge) }
DESCRIBE(TorvoBadgeData) { FIELD(TorvoBadge).Optional(); }

static Ptr<NewbieTorvoQuest_R33> GuidingQuest(NewbieTorvoQuestState_R33 state)
{
    const PlayerInfoScript& profile = *PlayerInfoScript::Instance();
    const Ptr<NewbieTorvoQuest_R33> quest = profile.HasTorvoQuest() ? profile.ActiveTorvoQuest() : nullptr;
    return quest && quest->State == state ? quest : nullptr;
}

void NewbieTorvoQuestBadgeManager_R33::Populate(bool preCondition)
{
    const Ptr<NewbieTorvoQuest_R33> quest = preCondition ? GuidingQuest(NewbieTorvoQuestState_R33::InProgress) : nullptr;
    const Ptr<NewbieTorvoQuestData_R33> row = quest ? quest->QuestData() : nullptr;
    Switch(mObjBadge, row && row->Badges.Contains(QuestBadge));
}

void NewbieTorvoQuestBadgeManager_R33::ShowWhenQuestClaimable()
{
    Switch(mObjBadge, bool(GuidingQuest(NewbieTorvoQuestState_R33::Claimable)));
}

bool NewbieTorvoQuestBadgeManager_R33::CheckBattleTorvoMission(const ChapterData& chapter)
{
    const Ptr<NewbieTorvoQuest_R33> quest = PlayerInfoScript::Instance()->ActiveTorvoQuest();
    if (!quest) return false;
    if (quest->ID == "TQ_WIN_ROAD") return chapter.BookID() == "Book_QXN";
    return quest->ID == "TQ_WIN_LT_TOUR" && (chapter.DailyChapter() || chapter.QuestLine() == QuestLineEnum::Recurrent);
}
