#include "superstars/tiles/WrestlerTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/preparation/PVEPrepScreenController.h"
#include "campaign/QuestData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/Follow.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/render/Material.h"
#include "engine/render/Sprite.h"
#include "engine/system/Clock.h"
#include "engine/ui/Button.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/SeasonEvents.h"
#include "factions/feud/FactionFeudData.h"
#include "factions/feud/FactionFeudManager.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "pvp/PVPHubController.h"
#include "pvp/VersusTourneyItemData.h"
#include "store/StoreEvents.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/tiles/ClassTierInfoController.h"
#include "ui/ProgressBar.h"
#include "ui/stack/UIManager.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

using Mode = WrestlerTileMode;
using Badge = WrestlerSortDisplayType;
using Status = WrestlerDisplayStatus;

DESCRIBE(WrestlerTileScript)
{
    FIELDS(WrestlerPortrait, WrestlerFrame, frameSpecial, WrestlerPortraitForStrap, mTierColorGroup, objWrestlerForStrap)
    FIELDS(classTierTemplate, classTierParent, RarityGroup, TalentGroup, LevelGroup, objNewRarityStar, RarityStars, newRarityStar)
    FIELDS(txtNewRarityStar, mSortDisplayGroup, mTextTalent, mTextLevel, mTextCollectionID, mTrainerCountLabel, mSkinCountLabel)
    FIELDS(mImageGem, mImageEra, mSkinIcon, mImageEraTransform, mTrainerCount, mSkinCount, objStrapFilterIcon, mTrainerZeroColor)
    FIELDS(mWrestlerStatusGroup, WhyLockedIcon, mHealthBar, WhyLockedSprites, mTimeToRecover, mHealth, injuredNoticeObject)
    FIELDS(LockedGroup, LockIcon, mHighlight, mSelectedGroup, removeIcon, mNewLabel, mGetLabel, mMaxLabel, mMaxReadyLabel)
    FIELDS(mMoveUpgradeLabel, mFuseLabel, mHollowFillLbl, mAddInventoryLabel, mEvoTextLabel, icActive, icInactive, mSubsIconActive)
    FIELDS(mSubsIconInActive, mStackCount, bossBreakerGO, inLineupGO, objCSSBoosted, rbeCurrencyIcon, shardExpImage, boostPosterImage)
    FIELDS(bossBreakerIcon, bossBreakerLvlText, lblBoostPoint, shardExpTxt, shardProgress, mTorvoQuestBadges, factionPasteTween)
    FIELDS(factionSelectTween)
    OPTIONAL_FIELDS(TileMode, mCoverObject, mMatSource, clickSound)
    BUTTONS(OnClickPortrait)
}

bool WrestlerTileScript::IsMode(std::initializer_list<Mode> modes) const
{
    return std::find(modes.begin(), modes.end(), TileMode) != modes.end();
}

Ref<RosterInventoryController> WrestlerTileScript::OpenRoster()
{
    return UIManager::HasInstance() ? UIManager::Instance()->TryGetScreen<RosterInventoryController>() : nullptr;
}

// ---- Filling

void WrestlerTileScript::Populate(const Ptr<WrestlerItem>& wrestler, int slot, const Ref<RosterInventoryController>& roster)
{
    if (!classTierInfoController) classTierInfoController = ClassTierInfoController::Make(classTierTemplate, classTierParent);
    for (const Ref<SceneObject>& part :
        {objCSSBoosted, mSelectedGroup, inLineupGO, removeIcon, mAddInventoryLabel, mHighlight, bossBreakerGO})
        Switch(part, false);
    UnsubscribeToSkinStackChanged();
    Wrestler = wrestler;
    WrestlerSlot = slot;
    mIgnoreFightCardStatus = false;
    m_labels = {};
    if (rosterInventoryController) rosterInventoryController->onSSTabFocus -= Bind(this, &WrestlerTileScript::UpdateBadge);
    rosterInventoryController = roster;
    if (roster) roster->onSSTabFocus += Bind(this, &WrestlerTileScript::UpdateBadge);

    ShowPortrait();
    if (Wrestler) {
        FillForMode();
    } else {
        mSortDisplayType = Badge::None;
        mWrestlerStatus = TileMode == Mode::PreMatchSelectOpponent ? Status::Normal : Status::Empty;
        if (TileMode == Mode::PreMatchSelect) SetClassTierActive(false);
    }

    if (!IsMode({Mode::FactionChatRequestMessage, Mode::FactionChatHealRequested, Mode::StrapR48, Mode::MomentPoster,
            Mode::EvolveTabActiveR57, Mode::EvolveTabInActiveR57, Mode::EvolveTabInActiveNotOwnedR57}))
        UpdateSortIcon();
    UpdateTrainerBadge();
    UpdateWrestlerStatusDisplay();
    Switch(mCoverObject, true);

    const bool isForSubscribers = Wrestler && Wrestler->Form->isJQVS();
    const bool isLockedInFightCard = mWrestlerStatus == Status::InFightCard && TileMode != Mode::RosterInventory;
    ShowSubscription(!isForSubscribers || isLockedInFightCard || Wrestler->Form->CanBeAccessedByPlayer());
    if (frameSpecial) frameSpecial->SetComponentEnabled(isForSubscribers && TileMode != Mode::Strap);
    if (WrestlerFrame) WrestlerFrame->SetComponentEnabled(!(frameSpecial && isForSubscribers) && TileMode != Mode::Strap);

    ShowLabels();
    ShowTierAndStars();
    RefreshOverlay();
    if (Wrestler && std::exchange(Wrestler->isJustSelected, false)) PlayTween(factionPasteTween);
    ShowShardProgress();
    RefreshTorvoQuestBadgesUI();
    UpdateBadge();
    inited = false; // so that the next frame writes the health or injury of this superstar
}

void WrestlerTileScript::FillForMode()
{
    switch (TileMode) {
    case Mode::RosterInventory: FillForRoster(); break;
    case Mode::RosterInventoryNewSS:
        m_labels.isNew = true;
        SetClassTierActive(true);
        SetSortDisplayTypeForRosterInventory();
        UpdateWrestlerStatus();
        break;
    case Mode::RosterInventorySecret:
        mSortDisplayType = Badge::None;
        mWrestlerStatus = Status::Empty;
        break;
    case Mode::RosterInventoryGreyedout:
    case Mode::GetInLoot:
        m_labels.get = TileMode == Mode::GetInLoot;
        mSortDisplayType = Badge::None;
        if (IsMatchSortType(SortTypeEnum::CollectionID)) mSortDisplayType = Badge::CollectionID;
        if (IsMatchSortType(SortTypeEnum::Shard)) mSortDisplayType = Badge::Shard;
        mWrestlerStatus = Status::Greyedout;
        break;
    case Mode::MapPortrait:
        mSortDisplayType = Badge::None;
        UpdateWrestlerStatus();
        SetWrestlerPortraitSaturation(nullptr);
        SetClassTierActive(false);
        break;
    case Mode::OffensiveSS:
        mSortDisplayType = Badge::Class;
        UpdateWrestlerStatus();
        break;
    case Mode::MoveMain:
    case Mode::TrainerSelect:
    case Mode::TrainerPreview:
    case Mode::PreMatchSelect:
    case Mode::PreMatchSelectOpponent:
        mSortDisplayType = Badge::Talent;
        UpdateWrestlerStatus();
        break;
    case Mode::FactionChatRequestMessage: SetActiveWrestlerStatus(false); break;
    case Mode::FactionChatHealRequested:
        SetActiveWrestlerStatus(false);
        UpdateWrestlerStatus();
        break;
    case Mode::Strap:
        Switch(objWrestlerForStrap, true);
        Switch(WrestlerPortrait, false);
        mSortDisplayType = Badge::None;
        UpdateWrestlerStatus();
        break;
    case Mode::LevelUpTabActiveR57: ActiveShardExpConversion(); [[fallthrough]];
    case Mode::ShardConversion:
        mSortDisplayType = Badge::None;
        mWrestlerStatus = Status::Normal;
        SetClassTierActive(true);
        break;
    case Mode::MomentPoster:
    case Mode::BoostedBenefitPopupR57:
    case Mode::NotBoostedBenefiPopupR57:
    case Mode::EvolveTabActiveR57:
    case Mode::EvolveTabInActiveR57:
    case Mode::EvolveTabInActiveNotOwnedR57: FillForMomentPoster(); break;
    case Mode::FeudOppSelect:
    case Mode::StrapR48: UpdateWrestlerStatus(); break;
    default:
        SetSortDisplayType();
        UpdateWrestlerStatus();
        break;
    }
}

void WrestlerTileScript::FillForRoster()
{
    const WrestlerItem& wrestler = *Wrestler;
    const bool isAtMaxLevel = wrestler.IsMaxLevel();
    m_labels.evoReady = isAtMaxLevel && (wrestler.CanAwakening() || wrestler.CanEvolve()) && wrestler.IsEvoRequiredTokenMeet() &&
                        wrestler.IsAllMovesAtMaxLevel();
    m_labels.max = isAtMaxLevel && !m_labels.evoReady && !Wrestler->IsInjured(); // then his time stands there
    m_labels.fuse = wrestler.CanFuse();
    m_labels.hollowFill = !m_labels.evoReady && !m_labels.fuse && wrestler.IsHasHollowRarity() && wrestler.CanFillUpHollowStar(1);
    m_labels.moveUpgrade = wrestler.IsMoveUpgradeAvailable();

    SetClassTierActive(true);
    SetSortDisplayTypeForRosterInventory();
    UpdateWrestlerStatus();

    using MenuMode = RosterInventoryController::MenuMode;
    const Ref<RosterInventoryController> roster = OpenRoster();
    if (roster && roster->isInFactionBossLineUpSetUp) return PopulateEquippedBossBreaker();
    const bool ignoresLineup = roster && (roster->mMode == MenuMode::PVP_DefenseSelect || roster->mMode == MenuMode::Scout_MissionSelect);
    Switch(inLineupGO, !ignoresLineup && wrestler.ShouldWarningSSInFBLineUp());
}

// Superstars who do not count for the poster, or get no boost from it, are grey.
void WrestlerTileScript::FillForMomentPoster()
{
    SetClassTierActive(TileMode == Mode::BoostedBenefitPopupR57);
    SetLevelGroup(false);
    SetTalentGroup(false);

    PopulateMaterial();
    const bool isDark = IsMode({Mode::EvolveTabInActiveR57, Mode::EvolveTabInActiveNotOwnedR57}) ||
                        (TileMode == Mode::MomentPoster && !Wrestler->IsPlayerOwned);
    if (isDark) SetWrestlerPortraitSaturation(mMatDarkGrayscale);
    else if (TileMode == Mode::NotBoostedBenefiPopupR57) SetWrestlerPortraitSaturation(mMatGrayscale);
    else SetWrestlerPortraitSaturation(mMatRegular);

    if (TileMode != Mode::EvolveTabActiveR57 || !mSelectedGroup) return;
    mSelectedGroup->SetActive(true);
    mSelectedGroup->GetRectTransform().SetAnchoredPosition({38, 43});
}

void WrestlerTileScript::ShowLabels()
{
    Switch(mNewLabel, m_labels.isNew);
    Switch(mGetLabel, m_labels.get);
    Switch(mFuseLabel, m_labels.fuse);
    Switch(mHollowFillLbl, m_labels.hollowFill);
    Switch(mMoveUpgradeLabel, m_labels.moveUpgrade);
    Switch(mMaxLabel, m_labels.max && !m_labels.fuse && !m_labels.hollowFill);
    Switch(mMaxReadyLabel, m_labels.evoReady && !m_labels.fuse);
    if (m_labels.evoReady) Write(mEvoTextLabel, ZQXLocalization::Get(Wrestler->CanEvolve() ? "!!BUTTON_EVO" : "!!BUTTON_AWAKENING"));
}

void WrestlerTileScript::ShowTierAndStars()
{
    const bool isUnknown = !Wrestler || mWrestlerStatus == Status::Greyedout || mWrestlerStatus == Status::Empty ||
                           (IsMode({Mode::MomentPoster, Mode::EvolveTabInActiveNotOwnedR57}) && !Wrestler->IsPlayerOwned);
    const bool showsStars = !isUnknown && !IsMode({Mode::None, Mode::FactionChatHealRequested});
    SetRarityGroup(showsStars);

    if (!Wrestler || IsMode({Mode::TrainerBuild, Mode::RosterInventorySecret})) {
        SetTierColorGroup(WrestlerTier::Gold, 0);
        if (TileMode == Mode::TrainerBuild) SetClassTierActive(false);
        return;
    }

    SetTierColorGroup(Wrestler->Form->Tier(), Wrestler->Form->Rarity());
    SetRarityStars(Wrestler, RarityStars, newRarityStar, txtNewRarityStar, RarityGroup);
    if (!showsStars) SetRarityGroup(false);
    if (mWrestlerStatus == Status::Injured) Switch(newRarityStar, false);
    if (classTierInfoController) classTierInfoController->SetClassTierDisplayInfo(Wrestler->Form->SSGroup());
    UpdateSortLabel();
}

void WrestlerTileScript::ShowShardProgress()
{
    const bool isInRoster =
        Wrestler && IsMode({Mode::RosterInventory, Mode::RosterInventoryNewSS, Mode::RosterInventoryGreyedout, Mode::GetInLoot});
    const bool isSortedByStrap = isInRoster && mSortDisplayType == Badge::Strap;
    Switch(objStrapFilterIcon, isSortedByStrap && PlayerInfoScript::Resources().GetBeltRuneManager()->GetSsBelt(*Wrestler));
    if (!shardProgress) return;

    SetActiveShardProgress(isInRoster);
    if (isInRoster) Wrestler->SetShardProgressBar(*shardProgress, false);
    PopulateMaterial();

    const size_t healing = size_t(Status::Healing);
    if (healing >= mWrestlerStatusGroup.size() || !mWrestlerStatusGroup[healing]) return;
    if (isInRoster && mWrestlerStatus != Status::Healing) return;
    Transform& healthBar = mWrestlerStatusGroup[healing]->GetTransform();
    healthBar.SetLocalPosition({healthBar.GetLocalPosition().x, -47, 0});
}

// ---- The portrait

void WrestlerTileScript::ShowPortrait()
{
    ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(loadingODLNumber, 0)); // that of the superstar before
    CurrentWrestlerPortraitODL.clear();
    SetTierColorGroupColor(Color());
    if (!WrestlerPortrait) return;
    WrestlerPortrait->SetColor(Color());
    if (!Wrestler || Wrestler->Form->SSGroup()->InventoryPortraitState() == SSGroupData::PortraitState::Unknown)
        return SetWrestlerPortraitDefault();
    if (TileMode == Mode::Strap) return LoadPortraitODL(Wrestler->PortraitTextureODL(), WrestlerPortraitForStrap, true);

    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    const Ptr<Sprite> builtIn = sprites && TileMode != Mode::None ? sprites->GetWrestlerPortrait(*Wrestler) : nullptr;
    if (!builtIn) {
        CurrentWrestlerPortraitODL = Wrestler->PortraitTextureODL();
        return LoadPortrait();
    }
    ZQXResourceManager::RemoveOdlLoadingIcon(WrestlerPortrait);
    WrestlerPortrait->SetSprite(builtIn);
    WrestlerPortrait->SetComponentEnabled(true);
    Switch(WrestlerPortrait, true);
}

void WrestlerTileScript::LoadPortrait()
{
    loadingODLNumber = ZQXResourceManager::LoadOnDemandLooseTextureToImage(CurrentWrestlerPortraitODL, WrestlerPortrait,
        Bind(this, [](WrestlerTileScript& self, const Ptr<Texture>&) { self.CurrentWrestlerPortraitODL.clear(); }));
}

void WrestlerTileScript::SetWrestlerPortraitDefault()
{
    ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(loadingODLNumber, 0)); // it would give the secret away
    CurrentWrestlerPortraitODL.clear();
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (!WrestlerPortrait || !sprites) return;
    Empty(WrestlerPortrait);
    WrestlerPortrait->SetSprite(sprites->GetMysteryWrestlerPortraitSprite(WrestlerGender()));
    WrestlerPortrait->SetComponentEnabled(true);
}

void WrestlerTileScript::LoadPortraitODL(const std::string& path, const Ref<Image>& image, bool cache)
{
    if (!cache) return SharedSpritesHolder::StartLoadODL(image, path);
    if (!image || (image->GetSprite() && image->GetSprite()->GetName() == path)) return;
    if (const Ptr<Sprite> known = GetPortraitCacheSprite(path)) return image->SetSprite(known);
    ZQXResourceManager::LoadOnDemandLooseTextureToImage(path, image, [path](const Ptr<Texture>& texture) {
        if (texture && PlayerInfoScript::HasInstance()) AddPortraitCacheSprite(path, New<Sprite>(texture, path));
    });
}

void WrestlerTileScript::AddPortraitCacheSprite(const std::string& path, const Ptr<Sprite>& sprite)
{
    if (!GetPortraitCacheSprite(path)) PlayerInfoScript::Resources().strapPortraitCacheSprite.Set(path, sprite);
}

Ptr<Sprite> WrestlerTileScript::GetPortraitCacheSprite(const std::string& path)
{
    return PlayerInfoScript::Resources().strapPortraitCacheSprite.Get(path);
}

static GenderType GenderOfTournamentSlot(const VersusTourneyItemData& tournament, int slot)
{
    switch (tournament.GenderRequirement) {
    case GenderRequire::Male: return GenderType::Male;
    case GenderRequire::Female: return GenderType::Female;
    case GenderRequire::MaleFemale: return slot == 0 ? GenderType::Male : GenderType::Female;
    case GenderRequire::FemaleMale: return slot == 0 ? GenderType::Female : GenderType::Male;
    default: return GenderType::Universal;
    }
}

GenderType WrestlerTileScript::WrestlerGender() const
{
    if (Wrestler) return Wrestler->Form->SSGroup()->Gender();
    if (!PlayerInfoScript::HasInstance()) return GenderType::Universal;

    const GameStateData& state = PlayerInfoScript::State();
    if (UIManager::HasInstance() && UIManager::Instance()->TryGetScreen<PVEPrepScreenController>()) {
        const Ref<FactionFeudManager>& feuds = FactionFeudManager::Instance();
        if (state.IsFactionFeud && feuds && feuds->curFactionFeud) return feuds->curFactionFeud->GetFactionFeudGenderType();
        if (GameStateData::GetCurrentBattleMode() == BattleMode::PvE && state.CurrentActiveQuest) {
            const List<Ptr<QuestLoadoutData>> foes = state.CurrentActiveQuest->SetLoadouts();
            if (WrestlerSlot >= 0 && WrestlerSlot < foes.Count() && foes[size_t(WrestlerSlot)])
                return foes[size_t(WrestlerSlot)]->WrestlerGender();
        }
    }
    const Ref<PVPHubController>& versus = PVPHubController::Instance();
    if (state.IsPVP && versus && versus->CurrentTournament) return GenderOfTournamentSlot(*versus->CurrentTournament, WrestlerSlot);
    return GenderType::Universal;
}

// ---- Colours

void WrestlerTileScript::SetTierColorGroup(WrestlerTier tier, int)
{
    const Ref<SharedSpritesHolder> sprites = SharedSpritesHolder::Instance();
    if (!sprites || mTierColorGroup.size() < 2) return;
    mTierColorGroup[0]->SetSprite(sprites->GetWrestlerTileFrameSprite(tier));
    mTierColorGroup[1]->SetSprite(sprites->GetWrestlerTileBradeSprite(tier));
}

void WrestlerTileScript::SetTierColorGroupColor(const Color& color)
{
    for (const Ref<Image>& part : mTierColorGroup)
        if (part) part->SetColor(color);
}

// Nothing changes them, so a tile makes them once.
void WrestlerTileScript::PopulateMaterial()
{
    if (mMatRegular) return;
    const auto withSaturation = [this](float saturation) {
        const Ptr<Material> material = mMatSource ? mMatSource->Copy() : New<Material>();
        material->SetFloat("_Saturation", saturation);
        return material;
    };
    mMatRegular = withSaturation(1);
    mMatGrayscale = withSaturation(0.3f);
    mMatDarkGrayscale = withSaturation(0.1f);
}

void WrestlerTileScript::SetWrestlerPortraitSaturation(const Ptr<Material>& material)
{
    for (const Ref<Image>& image : {WrestlerPortrait, WrestlerFrame})
        if (image) image->SetMaterial(material ? material : mMatRegular);
}

void WrestlerTileScript::SetWrestlerPosterMaxLevel(bool isAtMaxLevel)
{
    if (!isAtMaxLevel) return;
    PopulateMaterial();
    SetWrestlerPortraitSaturation(mMatDarkGrayscale);
}

// ---- What callers switch

void WrestlerTileScript::SetRarityGroup(bool shown)
{
    Switch(RarityGroup, shown);
    Switch(objNewRarityStar, shown);
}

void WrestlerTileScript::SetTalentGroup(bool shown) { Switch(TalentGroup, shown); }
void WrestlerTileScript::SetLevelGroup(bool shown) { Switch(LevelGroup, shown); }
void WrestlerTileScript::SetActiveShardProgress(bool active) { Switch(shardProgress, active); }
void WrestlerTileScript::SetRemoveable(bool removable) { Switch(removeIcon, removable); }
void WrestlerTileScript::SetHighlight(bool highlighted) { Switch(mHighlight, highlighted); }

void WrestlerTileScript::SetClassTierActive(bool active)
{
    if (classTierInfoController) Switch(classTierParent, active);
}

// When it is not to be pressed, a tap reaches the row or the place that it stands on.
void WrestlerTileScript::SetButtonInteractability(bool interactable)
{
    if (const Ref<Button> button = GetComponent<Button>()) button->SetInteractable(interactable);
    if (const Ref<Image> ground = GetComponent<Image>()) ground->SetCatchesTouches(interactable);
}

void WrestlerTileScript::RefreshOverlay()
{
    if (Wrestler) SetButtonInteractability(!IsMode({Mode::MoveMain, Mode::MatchMakingDisplayOnly}));
}

bool WrestlerTileScript::SetSelected(std::string_view wrestlerID)
{
    if (!Wrestler || Wrestler->Form->ID != wrestlerID) return false;
    Switch(mSelectedGroup, true);
    return true;
}

bool WrestlerTileScript::SetSelected(const List<std::string>& wrestlerIDs)
{
    return wrestlerIDs.Any([this](const std::string& id) { return SetSelected(id); });
}

// ---- Life

void WrestlerTileScript::OnEnabled()
{
    inited = false;
    Follow(this, ICMultiplayerEvent::onSubscriptionVerify, &WrestlerTileScript::OnSubscriptionChange);
    Follow(this, ICMultiplayerEvent::onGetNewbieTorvoQuestHistorySuccess, &WrestlerTileScript::RefreshTorvoQuestBadgesUI);
    if (!CurrentWrestlerPortraitODL.empty() && loadingODLNumber == 0) LoadPortrait(); // it was switched off before its picture came
}

void WrestlerTileScript::OnDisabled() { ZQXResourceManager::StopLoadResourceCoroutine(std::exchange(loadingODLNumber, 0)); }

void WrestlerTileScript::OnFrame()
{
    if (!Wrestler) return;
    if (mWrestlerStatus == Status::Injured || mWrestlerStatus == Status::Healing) {
        timeCounter += Clock::GameDelta();
        if (timeCounter > 1 || !inited) {
            timeCounter = 0;
            inited = true;
            if (mWrestlerStatus == Status::Injured) UpdateInjuredStatus();
            if (mWrestlerStatus == Status::Healing) UpdateHealingStatus();
        }
    }
    if (TileMode == Mode::RosterInventoryNewSS && rosterInventoryController) NoteWhenSeen();
}

// A superstar is new until its tile has been within the roster's window.
void WrestlerTileScript::NoteWhenSeen()
{
    RosterInventoryController& roster = *rosterInventoryController;
    if (roster.IsWrestlerViewed(Wrestler->Form->ID) || !BadgingSystemManager_R48::HasInstance()) return;
    const Ref<RectTransform> window = roster.GetScrollerRectTransform();
    if (!window || !window->GetRect().Contains(window->ToLocal(GetTransform().GetPosition()))) return;

    roster.AddWrestlerAsViewed(Wrestler->Form->ID);
    BadgingSystemManager_R48::Instance()->SetBadgeState(
        BadgeGroup::Roster, BadgingSystemManager_R48::GetSSKey(Wrestler->Form->GroupID()), false);
}
