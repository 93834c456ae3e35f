#include "campaign/map/MapStarTileScript.h"

#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "campaign/ChapterData.h"
#include "campaign/ChapterProgress_R46.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/map/MapTileSpecialRuleController_R46.h"
#include "campaign/map/TurningMap.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/QuestData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "tutorial/NewbieRequests.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(MapStarTileScript)
{
    FIELDS(ShowTween, HideTween, StarImages, QuestName)
    OPTIONAL_FIELDS(bossFightSection, BossFightImage, mTorvoQuestBadges, mapTileSpecialRuleControllerR46)
}

void MapStarTileScript::Populate(const Ref<MapCylinderNodeScript>& node, const Ptr<QuestProgress_R46>& progress)
{
    Follow(node);
    const Ptr<QuestData> quest = Quest();
    if (!quest) return;
    const Ref<FightCardManager> cards = FightCardManager::Instance();
    currentFightCard = cards && quest->Chapter() ? cards->GetFightCardOfChapterID(quest->Chapter()->ID) : nullptr;
    isFightCard = bool(currentFightCard);
    isTicketedEventR46 = IsTicketed();

    if (isTicketedEventR46 || isFightCard) {
        if (progress) StarCount = progress->Stars;
        PopulateBossFightUIR46();
    }
    if (!isTicketedEventR46) PlayerInfoScript::Progress().GetQuestStarCount(PlayerInfoScript::Player().GameDifficulty, quest, StarCount);
    for (int i = 0; i < StarImages.Count(); ++i)
        if (StarImages[size_t(i)]) StarImages[size_t(i)]->SetColor(i < StarCount ? Color() : Color(0.2f, 0.2f, 0.2f, 1));

    Write(QuestName, ZQXLocalization::Get(quest->LevelNo()));
    // Closed matches have none to show yet, and stand close together in the distance.
    ShowStars(mMapNodeToAlign->ProgressionStatus() != MapProgression::Locked);
    if (isFightCard) UpdateFightClubVisibility();
    RefreshTorvoQuestBadgesUI();
    if (mapTileSpecialRuleControllerR46) mapTileSpecialRuleControllerR46->Populate(quest);
}

void MapStarTileScript::ShowStars(bool shown)
{
    if (!StarImages.empty() && StarImages[0]) Switch(Ref<SceneObject>(StarImages[0]->GetObject().GetParent()), shown);
}

// A fight card counts no stars. What the player has reached there has its name.
void MapStarTileScript::UpdateFightClubVisibility()
{
    ShowStars(false);
    const bool isReached = currentFightCard->GetNextUnlockedQuestIndex() >= mMapNodeToAlign->linearIndex;
    Write(QuestName, ZQXLocalization::Get(isReached ? Quest()->LevelName() : Quest()->LevelNo()));
}

void MapStarTileScript::PopulateBossFightUIR46()
{
    const Ptr<QuestData> quest = Quest();
    if (!quest || !mMapNodeToAlign->IsQuestNode()) return;
    if (!quest->QuestBoss()) return HideBossFightTag();
    imageHyperString = quest->HyperString();
    if (!bossFightSection || mMapNodeToAlign->MapNodeData->IsShownPortrait) return;
    LoadBossTag(imageHyperString, BossFightImage);
    Switch(bossFightSection, true);
    isShowBossFightTag = true;
}

void MapStarTileScript::HideBossFightTag()
{
    Switch(bossFightSection, false);
    isShowBossFightTag = false;
}

void MapStarTileScript::RefreshTorvoQuestBadgesUI()
{
    const Ptr<QuestData> quest = Quest();
    if (mTorvoQuestBadges.empty() || !PlayerInfoScript::Instance()->HasTorvoQuest() || !quest || !quest->Chapter()) return;
    const bool isOpen = StarCount < 1 && mMapNodeToAlign->ProgressionStatus() != MapProgression::Locked;
    const bool isAsked = isOpen && NewbieTorvoQuestBadgeManager_R33::CheckBattleTorvoMission(*quest->Chapter());
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(isAsked);
}

void MapStarTileScript::OnEnabled()
{
    ::Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &MapStarTileScript::RefreshTorvoQuestBadgesUI);
}

// ---- Visibility

void MapStarTileScript::SetInitialStatus(PortraitShowStatus status)
{
    if (status == PortraitShowStatus::Show) return Show();
    Hide();
    if (HideTween) HideTween->End(); // it has never been seen
}

void MapStarTileScript::UpdateVisibility(PortraitShowStatus status)
{
    if (!Active && (status == PortraitShowStatus::Show || status == PortraitShowStatus::Selected)) Show();
    else if (Active && status == PortraitShowStatus::Hide) Hide();
}

void MapStarTileScript::ShowRules(bool shown) { Switch(mapTileSpecialRuleControllerR46, shown); }

void MapStarTileScript::Show()
{
    if (HideTween) HideTween->End();
    PlayTween(ShowTween);
    ShowRules(true);
    Active = true;
}

void MapStarTileScript::Hide()
{
    if (ShowTween) ShowTween->End();
    PlayTween(HideTween);
    ShowRules(false);
    Active = false;
}

void MapStarTileScript::ForceHide()
{
    GetObject().SetActive(false);
    Active = false;
}
