#include "tutorial/NewbieTorvoQuestHomeScreenController_R33.h"

#include "app/home/HomeTutorialTrigger.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Routine.h"
#include "engine/scene/Instantiate.h"
#include "events/SeasonEvents.h"
#include "superstars/figures/FigurePicture.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "tutorial/quests/NewbieTorvoQuestTile_R33.h"

using Home = NewbieTorvoQuestHomeScreenController_R33;

DESCRIBE(NewbieTorvoQuestHomeScreenController_R33) { FIELDS(figure, TorvoQuestTileSpawnPoint, tilePrefab) }

void Home::RefreshTorvoQuestUI()
{
    const Ptr<NewbieTorvoQuest_R33> quest = PlayerInfoScript::Instance()->CurrentVisibleTorvoQuest();
    if (!quest) return;
    if (!mTorvoQuestTileScript) {
        mTorvoQuestTileScript = Instantiate(tilePrefab, *TorvoQuestTileSpawnPoint);
        mTorvoQuestTileScript->GetObject().SetName("Tile"); // where the lesson points
    }
    if (mTorvoQuestTileScript->IsModifiedData(*quest)) mTorvoQuestTileScript->Populate(quest, NewbieTorvoQuestTile_R33::Place::Home);
}

void Home::RefreshTorvoQuestHomeUI()
{
    if (figure) {
        figure->SetLook(FighterLook::Referee());
        figure->Play("TalkBoth");
    }
    if (mTorvoQuestTileScript) mTorvoQuestTileScript->RefreshRewardDisplay();
}

// ---- He explains them once

namespace {
class TorvoQuestIntroTrigger : public HomeTutorialTrigger {
    COMPONENT(TorvoQuestIntroTrigger, HomeTutorialTrigger)
public:
    void OnCreated() override
    {
        HomeTutorialTrigger::OnCreated();
        ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess += Bind(this, &TorvoQuestIntroTrigger::TriggerTutorials);
    }
    void OnFirstFrame() override { TriggerTutorials(); }
    void OnDestroyed() override
    {
        HomeTutorialTrigger::OnDestroyed();
        ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess -= Bind(this, &TorvoQuestIntroTrigger::TriggerTutorials);
    }
    // Others may have something to show first.
    void TriggerTutorials() override
    {
        if (!DueBlock()) return;
        m_wait.Stop();
        m_wait = StartRoutine(Introduce());
    }

private:
    // One follows the other, unless the game has ended between them. None when there is nothing to tell any more.
    static const char* DueBlock()
    {
        const PlayerInfoScript& profile = *PlayerInfoScript::Instance();
        if (!profile.HasTorvoQuest() || !profile.CurrentVisibleTorvoQuest()) return nullptr;
        for (const char* block : {"Torvo_Quest_Intro_R33", "Torvo_Quest_First_R33"})
            if (!IsDone(block)) return block;
        return nullptr;
    }
    Routine Introduce()
    {
        co_await Until([] { return !DueBlock() || IsHomeFree(FirstStateOf(DueBlock())); });
        if (const char* block = DueBlock()) Start(block);
    }
    RoutineHandle m_wait;
};
DESCRIBE(TorvoQuestIntroTrigger) {}
} // namespace
