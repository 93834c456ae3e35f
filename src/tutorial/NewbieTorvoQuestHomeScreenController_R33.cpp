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
        if (!IsDue()) return;
        m_wait.Stop();
        m_wait = StartRoutine(Introduce());
    }

private:
    static constexpr const char* kBlock = "Torvo_Quest_Intro_R33";
    static bool IsDue()
    {
        const PlayerInfoScript& profile = *PlayerInfoScript::Instance();
        return profile.HasTorvoQuest() && profile.CurrentVisibleTorvoQuest() && !IsDone(kBlock);
    }
    Routine Introduce()
    {
        co_await Until([] { return !IsDue() || IsHomeFree(FirstStateOf(kBlock)); });
        if (IsDue()) Start(kBlock);
    }
    RoutineHandle m_wait;
};
DESCRIBE(TorvoQuestIntroTrigger) {}
} // namespace
