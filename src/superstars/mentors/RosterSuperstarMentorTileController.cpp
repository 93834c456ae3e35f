#include "superstars/mentors/RosterSuperstarMentorTileController.h"

#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "battle/rules/BuffData.h"
#include "campaign/PlayerLeagueConfigData.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "data/MiscParams.h"
#include "engine/animation/Animator.h"
#include "engine/audio/AudioClip.h"
#include "engine/render/Sprite.h"
#include "engine/scene/Instantiate.h"
#include "engine/scene/Transform.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "superstars/hub/RosterSuperstarHubController.h"
#include "superstars/mentors/BreakReplaceMentor_R49.h"
#include "superstars/mentors/EquipMentorController_R49.h"
#include "superstars/mentors/UnlockMentorManager.h"
#include "superstars/model/Trainer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/TrainerData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/WrestlerTileScript.h"
#include "superstars/trainers/EntourageChange.h"
#include "superstars/trainers/RosterSuperstarTrainersController.h"
#include "tutorial/TutorialController.h"
#include "ui/PlaySound.h"
#include "ui/popups/SimplePopupController.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(RosterSuperstarMentorTileController)
{
    FIELDS(lockedIcon, objUnlockMentor, BtnTapClickMentor, WrestlerTileRoot, wrestlerTilePrefab, TxtUnlockMentor, contextMenuPrefab)
    OPTIONAL_FIELDS(unlockIcon, newFlagAnim, replaceMentorPopupPos, rarityIcon, leagueIcon, iconLockLeague, rarityStars, txtLeague,
        SFXCountDown, unlockTween, dismissTween)
    BUTTONS(OnClickEquipMentor)
    AFTER("Unlock", OnTrggerAnim)
}

void RosterSuperstarMentorTileController::Populate(const Ref<RosterSuperstarTrainersController>& tab)
{
    rosterSuperstar = tab;
    wrestlerItem = tab->Wrestler();
    UnlockMentorManager condition;
    condition.UpdateConditionSlotMentor();
    unlockStar = condition.unlockStar;
    unlockTier = Parse(condition.unlockTier, WrestlerTier::Bronze);
    m_hasLeague = PlayerInfoScript::League().CurrentLeagueLevel() >= PlayerLeagueConfigDataManager::Instance().UnlockMentorLeague;
    m_hasStars = wrestlerItem->GetIntRarity() >= WrestlerDataManager::TierRarityToInt(unlockStar, unlockTier);

    const bool isOpen = m_hasLeague && m_hasStars && wrestlerItem->IsPlayerHas(),
               isNews = isOpen && UnlockMentorManager::IsFirstTimeUnlockMentor() && !TutorialController::IsTeaching();
    ShowState(isOpen && !isNews ? State::Unlock : State::Locked);
    if (isNews) {
        UnlockMentorManager::SetFirstTimeUnlockMentor(false);
        const Ref<RosterSuperstarMentorTileController> self = this;
        UIManager::Instance()->QueuePush("frontEnd_Entourage_Welcome_Mentor", New<ScreenInfo>(ScreenInfo{{"MentorController", self}}));
    }
    ShowMentor();
    const bool canRecruit = TrainerDataManager::Instance().CheckNewMentor();
    Switch(newFlagAnim, canRecruit);
}

void RosterSuperstarMentorTileController::ShowState(State state)
{
    m_State = state;
    const bool isLocked = state == State::Locked;
    Switch(lockedIcon, isLocked);
    Switch(objUnlockMentor, isLocked);
    Switch(unlockIcon, !isLocked);
    Switch(BtnTapClickMentor, !isLocked);
    const std::string needed = WrestlerDataManager::TierRarityToString(unlockStar, unlockTier);
    Write(TxtUnlockMentor,
        isLocked ? ZQXLocalization::Fill("!!R49_MENTOR_LOCKED_DEC", needed) : ZQXLocalization::Get("!!R49_MENTOR_UNLOCK_DEC"));
    if (!isLocked) return;
    if (!wrestlerItem->IsPlayerHas()) Write(TxtUnlockMentor, ZQXLocalization::Get("!!HUB_NOT_YOURS"));
    ShowRequiredStars();
    Write(txtLeague, Grouped(PlayerLeagueConfigDataManager::Instance().UnlockMentorLeague));
    Switch(iconLockLeague, MiscParams::Instance().EnableLockedMentorByLeagueLvl);
    Switch(rarityIcon, !m_hasStars);
    Switch(leagueIcon, !m_hasLeague);
}

// The stars that it takes, then empty ones up to those that the superstar has.
void RosterSuperstarMentorTileController::ShowRequiredStars()
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    for (int star = 0; star < rarityStars.Count(); ++star) {
        const bool isNeeded = star < unlockStar;
        Switch(rarityStars[star], isNeeded || (star < wrestlerItem->Form->Rarity() && !wrestlerItem->GetOriginalWrestlerID().empty()));
        if (sprites && rarityStars[star])
            rarityStars[star]->SetSprite(
                isNeeded ? sprites->GetRarityStarSprite(unlockTier) : sprites->GetBlankRarityStarSprite(unlockTier));
    }
}

void RosterSuperstarMentorTileController::ShowMentor()
{
    const Ptr<Trainer> mentor = wrestlerItem->GetMentor();
    mentorItem = mentor ? mentor->wrestler() : nullptr;
    Switch(WrestlerTileRoot, bool(mentorItem));
    if (!mentorItem) return;
    if (!mTile) mTile = Instantiate(wrestlerTilePrefab, WrestlerTileRoot)->GetComponent<WrestlerTileScript>();
    mTile->Populate(mentorItem);
    mTile->SetLevelGroup(false);
    mTile->SetTalentGroup(true);
    mTile->SetButtonInteractability(false);
    mTile->SetWrestlerStatusGroup(false);
    const BuffList buffs = TrainerDataManager::Instance().GetActiveBuffsAsTrainerR30(
        mentorItem->Form->GroupID(), mentorItem->Talent(), EntourageKind::Mentor, TrainerDataManager::Order::ByTalent);
    Write(TxtUnlockMentor, buffs.empty() ? "" : buffs[0]->Desc);
}

// ---- Opening for the first time

void RosterSuperstarMentorTileController::TriggerAmin() { StartRoutine(Unlock()); }
Routine RosterSuperstarMentorTileController::Unlock()
{
    co_await Seconds(0.5);
    PlayTween(unlockTween, Bind(this, &RosterSuperstarMentorTileController::OnTrggerAnim));
}
void RosterSuperstarMentorTileController::OnTrggerAnim()
{
    ShowState(State::Unlock);
    ShowMentor();
}

// ---- Taps

void RosterSuperstarMentorTileController::OnClickEquipMentor()
{
    if (m_State == State::Locked) return;
    if (mentorItem) OpenMenu();
    else Equip(/*isFirst=*/true);
}

void RosterSuperstarMentorTileController::OpenMenu()
{
    const Ref<SceneObject> place = replaceMentorPopupPos ? replaceMentorPopupPos : Ref<SceneObject>(&GetObject());
    const Ref<SceneObject> menu = SimplePopupController::Instance()->ShowNewContext(place->GetTransform().GetPosition(), contextMenuPrefab);
    menu->GetComponent<BreakReplaceMentor_R49>()->UpdateUI(mentorItem->Form->ContractBreakCost(),
        Bind(this, &RosterSuperstarMentorTileController::Manage),
        Bind(this, [](RosterSuperstarMentorTileController& self) { self.Equip(/*isFirst=*/false); }),
        Bind(this, &RosterSuperstarMentorTileController::AskToRemove));
}

void RosterSuperstarMentorTileController::Manage()
{
    const Ref<RosterSuperstarHubController> hub = UIManager::Instance()->TryGetScreen<RosterSuperstarHubController>();
    if (hub && mentorItem && !hub->R26CheckUnsetTrainer(mentorItem))
        UIManager::Instance()->StartRoutine(hub->CoMoveToSSManageUI(mentorItem));
}
void RosterSuperstarMentorTileController::Equip(bool isFirst)
{
    EquipMentorController_R49::ShowEquipMentor(wrestlerItem, isFirst, Bind(this, &RosterSuperstarMentorTileController::OnMentorChanged));
}
void RosterSuperstarMentorTileController::OnMentorChanged()
{
    ShowMentor();
    if (rosterSuperstar) rosterSuperstar->OnTrainerSet();
}

void RosterSuperstarMentorTileController::AskToRemove()
{
    if (!mentorItem) return;
    EntourageChange::Pay(mentorItem->Form->ContractBreakCost(), Bind(this, &RosterSuperstarMentorTileController::Remove),
        ZQXLocalization::Fill("!!R49_CONFIRM_BREAK_MENTOR_CONTENT", mentorItem->Form->Name()), "!!R49_CONFIRM_BREAK_MENTOR_TITLE");
}
void RosterSuperstarMentorTileController::Remove()
{
    EntourageChange::Send(
        wrestlerItem, EntourageChange::kMentorPlace, nullptr, Bind(this, [](RosterSuperstarMentorTileController& self, bool success) {
            if (!success) return;
            PlaySound(self.SFXCountDown);
            PlayTween(self.dismissTween, Bind(&self, [](RosterSuperstarMentorTileController& tile) {
                tile.WrestlerTileRoot->GetTransform().SetLocalScale({1, 1, 1}); // for the next one
                tile.ShowState(State::Unlock);
                tile.OnMentorChanged();
            }));
        }));
}
