#include "campaign/map/MapPortraitTileScript.h"

#include "app/home/ScreenQueries.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/LKPVEProgressionData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "campaign/ChapterData.h"
#include "campaign/map/MapCylinderNodeScript.h"
#include "campaign/MapCylinderController.h"
#include "campaign/MapNodeTemplateData.h"
#include "campaign/PVEQuestInfoTileScript.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/OptionalFields.h"
#include "engine/input/EventSystem.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "pvp/cards/FightCard.h"
#include "pvp/cards/FightCardManager.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(MapPortraitTileScript)
{
    FIELDS(ShowTween, HideTween, PortraitSpawnPoint, WrestlerTilePrefab, TalentGroup, TalentLabel, PopupSound)
    OPTIONAL_FIELDS(SelectedTween, SelectedToShowTween, CrossOffX, BossFightSection, BossFightImage)
}

void MapPortraitTileScript::Populate(const Ref<MapCylinderNodeScript>& node, bool ignoreSwitchLoadout, bool forceShowOpponentPortrait)
{
    mMapNodeToAlign = node;
    const Ptr<QuestData> quest = Quest();
    mStatus = PortraitShowStatus::Hide;
    mCleared = node->ProgressionStatus() == MapProgression::Completed;
    if (!quest) return;
    questID = quest->ID;
    isNewPVER46 = IsTicketed();
    const Ref<FightCardManager> cards = FightCardManager::Instance();
    isFightCard = cards && quest->Chapter() && cards->GetFightCardOfChapterID(quest->Chapter()->ID);
    if (isNewPVER46 || isFightCard) {
        isQuestBoss = quest->QuestBoss();
        imageHyperString = quest->HyperString();
    }
    Switch(BossFightSection, isQuestBoss);
    Switch(TalentGroup, !isQuestBoss);
    if (isQuestBoss) LoadBossTag(imageHyperString, BossFightImage);
    PlayerInfoScript::Progress().GetQuestStarCount(PlayerInfoScript::Player().GameDifficulty, quest, StarCount);

    // Of most quests that are won nobody ever sees the foes again: theirs are made when the tile first shows.
    m_ignoresSwitch = ignoreSwitchLoadout;
    m_isFilled = false;
    if (isNewPVER46 || forceShowOpponentPortrait) ShowOpponents();
    Follow(node);
    GetTransform().SetLocalScale(forceShowOpponentPortrait ? Vector3(1, 1, 1) : Vector3(0, 0, 0));
}

List<Ptr<WrestlerItem>> MapPortraitTileScript::Opponents(bool ignoreSwitchLoadout) const
{
    const Ptr<QuestData> quest = Quest();
    const GenderType wanted = PlayerInfoScript::Player().SelectedWrestlerGender();
    if (quest->isUniversalNode() && !quest->isSameGenderOnUNode() && !ignoreSwitchLoadout && quest->SetLoadout() &&
        quest->SetLoadout()->WrestlerGender() != wanted)
        quest->SwitchLoadout();
    if (isFightCard) { // it chooses its foes itself
        const Ptr<FightCard> card = FightCardManager::Instance()->GetFightCardOfChapterID(quest->Chapter()->ID);
        if (!card) return {};
        card->BuildFightCardOpponent();
        return card->Opponents.Get(quest->ID);
    }
    List<Ptr<WrestlerItem>> opponents;
    for (const Ptr<QuestLoadoutData>& loadout : quest->SetLoadouts())
        if (loadout)
            if (const Ptr<WrestlerItem> opponent = PVEPrepScreenController::BuildOpponentWrestler(*loadout, 1)) opponents.Add(opponent);
    return opponents;
}

void MapPortraitTileScript::ShowOpponents()
{
    if (std::exchange(m_isFilled, true) || !PortraitSpawnPoint) return;
    Empty(PortraitSpawnPoint);
    constexpr Color kBeaten = Color::FromBytes(228, 6, 152);
    constexpr float kTileScale = 0.7f;
    const bool isBeaten = IsWonFightCard() || (isNewPVER46 && mCleared);
    Switch(CrossOffX, isBeaten);
    int talent = 0;
    for (const Ptr<WrestlerItem>& opponent : Opponents(m_ignoresSwitch)) {
        const Ref<WrestlerTileScript> tile = Instantiate(WrestlerTilePrefab, PortraitSpawnPoint)->GetComponent<WrestlerTileScript>();
        tile->GetTransform().SetLocalScale(Vector3(1, 1, 1) * kTileScale);
        tile->TileMode = WrestlerTileMode::MapPortrait;
        tile->Populate(opponent);
        if (isBeaten && tile->WrestlerPortrait) tile->WrestlerPortrait->SetColor(kBeaten);
        tile->SetButtonInteractability(false);
        tile->GetObject().GetOrAddComponent<CanvasGroup>().SetCatchesTouches(false); // the frame around them does
        talent += opponent->Talent();
        mMapNodeToAlign->MapNodeData->IsShownPortrait = true;
    }
    Write(TalentLabel, Grouped(talent));
}

void MapPortraitTileScript::SetInitialStatus(PortraitShowStatus status)
{
    if (isNewPVER46) status = PortraitShowStatus::Show;
    else if (mCleared) status = PortraitShowStatus::Hide;
    const Ref<PVEQuestInfoTileScript> info = FindOnStack<PVEQuestInfoTileScript>();
    if (info && info->IsQuestSelected(mMapNodeToAlign->MapNodeData->qid)) status = PortraitShowStatus::Selected;
    if (status == PortraitShowStatus::Show) Show();
    else if (status == PortraitShowStatus::Selected) ShowSelected();
    else Hide();
    mStatus = status == PortraitShowStatus::Stay ? PortraitShowStatus::Hide : status;
}

void MapPortraitTileScript::UpdateVisibility(PortraitShowStatus status)
{
    using Status = PortraitShowStatus;
    const Status before = std::exchange(mStatus, status);
    const bool isShowingKind = !mCleared || IsWonFightCard() || isNewPVER46;
    if (status == Status::Show) {
        if (!isShowingKind) {
            if (mActive) Hide();
        } else if (!mActive) Show();
        else if (mSelectedTween) ShowFromSelected();
    } else if (status == before) return;
    else if (status == Status::Hide) Hide();
    else if (status == Status::Selected) ShowSelected();
    else if (before == Status::Selected) mCleared ? Hide() : Show();
}

// The map may have been turned meanwhile, and the tile with it.
void MapPortraitTileScript::OnPointerClick(PointerEvent& event)
{
    const bool isTap = Distance(event.position, event.pressPosition) < EventSystem::Current().dragThreshold;
    if (isTap && mMapNodeToAlign) mMapNodeToAlign->OnClickQuestNode(/*isAutoSelecting=*/false, /*shouldRotateCylinder=*/true);
}

// ---- Animations

void MapPortraitTileScript::StopTween()
{
    for (const Ref<UITweenController>& tween : {ShowTween, SelectedTween, HideTween})
        if (tween && tween->AnyTweenPlaying()) tween->StopAndReset();
}

void MapPortraitTileScript::Play(const Ref<UITweenController>& tween)
{
    ShowOpponents();
    PlayTween(tween);
    if (const Ref<MapCylinderController> map = MapCylinderController::Instance()) map->PlayMapSound(PopupSound);
    mActive = true;
}

void MapPortraitTileScript::Show()
{
    StopTween();
    if (IsWonFightCard()) GetTransform().SetLocalScale({1, 1, 1});
    Play(ShowTween);
}

void MapPortraitTileScript::ShowFromSelected()
{
    StopTween();
    mSelectedTween = false;
    Play(SelectedToShowTween);
}

void MapPortraitTileScript::ShowSelected()
{
    StopTween();
    mSelectedTween = true;
    Play(SelectedTween ? SelectedTween : ShowTween);
}

void MapPortraitTileScript::Hide()
{
    if (!mActive) return;
    StopTween();
    PlayTween(HideTween);
    mSelectedTween = mActive = false;
}

void MapPortraitTileScript::ForceHide()
{
    Hide();
    mStatus = PortraitShowStatus::Hide;
}
