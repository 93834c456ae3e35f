// WrestlerTileScript: the sort label and the badges.
#include "superstars/tiles/WrestlerTileScript.h"

#include "app/assets/ZQXResourceManager.h"
#include "app/home/BadgingSystemManager_R48.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "events/contests/superstars/CSSTourDataBase_R48.h"
#include "events/contests/superstars/UICSSBoostedIcon_R44.h"
#include "factions/boss/BossBreakerItem.h"
#include "items/tiles/SharedSpritesHolder.h"
#include "store/vip/PlayerSubscriptions.h"
#include "store/vip/SubscriptionGroupData.h"
#include "superstars/model/WrestlerComparer.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/roster/RosterInventoryController.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/SkinData.h"
#include "superstars/rows/SSGroupData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/skins/NewSkinsStackManager.h"
#include "tutorial/NewbieTorvoQuest_R33.h"
#include "ui/TemplateParts.h"
#include "ui/text/Grouped.h"

using Badge = WrestlerSortDisplayType;

// ---- The value by which the list is sorted

void WrestlerTileScript::SetSortDisplayType(SortTypeEnum sort)
{
    using enum SortTypeEnum;
    static constexpr std::pair<SortTypeEnum, Badge> kBadges[] = {{Talent, Badge::Talent}, {Rarity, Badge::Talent}, {Newest, Badge::Talent},
        {Name, Badge::Talent}, {Level, Badge::Level}, {GemFocus, Badge::Class}, {Era, Badge::Eras}, {CollectionID, Badge::CollectionID},
        {Entourage, Badge::Entourage}, {Skin, Badge::Skin}, {Shard, Badge::Shard}, {Strap, Badge::Strap}, {ClassTier, Badge::ClassTier}};
    for (const auto& [order, badge] : kBadges)
        if (order == sort) mSortDisplayType = badge;
}

void WrestlerTileScript::SetSortDisplayType()
{
    const List<Ptr<SortEntry>>& sorts = PlayerInfoScript::Resources().WrestlerSorts;
    SetSortDisplayType(sorts.empty() ? SortTypeEnum::Talent : sorts.front()->SortType);
}

void WrestlerTileScript::SetSortDisplayTypeForRosterInventory()
{
    const Ref<RosterInventoryController> roster = OpenRoster();
    SetSortDisplayType(roster ? roster->GetPrimarySort() : SortTypeEnum::Talent);
}

bool WrestlerTileScript::IsMatchSortType(SortTypeEnum sort)
{
    const Ref<RosterInventoryController> roster = OpenRoster();
    return roster && roster->GetPrimarySort() == sort;
}

// Several values may share one object.
void WrestlerTileScript::SetActiveWrestlerStatus(bool showsBadge)
{
    for (const Ref<SceneObject>& badge : mSortDisplayGroup) Switch(badge, false);
    if (showsBadge && size_t(mSortDisplayType) < mSortDisplayGroup.size()) Switch(mSortDisplayGroup[size_t(mSortDisplayType)], true);
}

void WrestlerTileScript::UpdateSortIcon()
{
    SetActiveWrestlerStatus(mSortDisplayType != Badge::None);
    if (!Wrestler) return;
    switch (mSortDisplayType) {
    case Badge::None:
    case Badge::ClassTier: break;
    case Badge::Class:
        if (mImageGem) mImageGem->SetSprite(Wrestler->GetClassGemSprite());
        break;
    case Badge::Eras: ShowEra(); break;
    case Badge::Level: Write(mTextLevel, Grouped(Wrestler->Level())); break;
    case Badge::CollectionID: Write(mTextCollectionID, Grouped(Wrestler->Form->SSGroup()->CollectionID())); break;
    case Badge::Entourage: UpdateTrainerBadge(); break;
    case Badge::Skin: UpdateSkinBadge(); break;
    default: UpdateSortLabel(); break;
    }
}

void WrestlerTileScript::UpdateSortLabel()
{
    if (Wrestler) OverrideTalent(Wrestler->Talent());
}

void WrestlerTileScript::OverrideTalent(int talent) { Write(mTextTalent, Grouped(talent)); }

void WrestlerTileScript::ShowEra()
{
    const Ptr<EraAndStableData> era = Wrestler->GetEraData();
    if (!era || !mImageEra) return;
    const std::string logo(era->LogoTexture());
    if (const Ptr<Sprite> builtIn = ZQXResourceManager::LoadResource<Sprite>(logo)) mImageEra->SetSprite(builtIn);
    else ZQXResourceManager::LoadOnDemandLooseTextureToImage(logo, mImageEra);

    if (!mImageEraTransform) return;
    const Vector3 position = mImageEraTransform->GetLocalPosition();
    if (!m_usualEraLogo) m_usualEraLogo = LogoPlace{mImageEraTransform->GetSize(), position.x};
    const bool hasWideMargin = logo == "UI/ErasAndStables/UI_GroupLogo_Era_HallOfFame";
    const LogoPlace place = hasWideMargin ? LogoPlace{{145, 145}, -10} : *m_usualEraLogo;
    mImageEraTransform->SetSize(place.size);
    mImageEraTransform->SetLocalPosition({place.x, position.y, 0});
}

void WrestlerTileScript::UpdateTrainerBadge()
{
    Switch(mTrainerCount, mSortDisplayType == Badge::Entourage);
    if (!Wrestler) return;
    Write(mTrainerCountLabel, Format("{0}/{1}", Wrestler->GetTrainerCount(), Wrestler->Form->SSGroup()->TrainerSlotsMax()));
    Switch(mTrainerCountLabel, true);
}

void WrestlerTileScript::UpdateSkinBadge()
{
    Switch(mSkinCount, mSortDisplayType == Badge::Skin);
    if (!Wrestler || !mSkinIcon) return;
    const int looks = Wrestler->acquiredSkinIDs.Count() + 1; // with its own
    mSkinIcon->SetColor(looks > 1 ? Color() : mTrainerZeroColor);
    Write(mSkinCountLabel, Grouped(looks));
    Switch(mSkinCountLabel, true);
}

// ---- What is new, and what a quest asks for

void WrestlerTileScript::UpdateBadge()
{
    if (!BadgingSystemManager_R48::HasInstance()) return;
    const BadgingSystemManager_R48& badges = *BadgingSystemManager_R48::Instance();
    bool isNew = false;
    if (Wrestler && TileMode == WrestlerTileMode::RosterInventory)
        isNew = Wrestler->acquiredSkinIDs.Any([&](const std::string& skin) { return badges.IsNewSkin(skin); });
    if (Wrestler && TileMode == WrestlerTileMode::RosterInventoryNewSS)
        isNew = badges.GetBadgeStateForSS(BadgeGroup::Roster, BadgingSystemManager_R48::GetSSKey(Wrestler->Form->GroupID()));
    Switch(mStackCount, isNew);
}

void WrestlerTileScript::SubscribeToSkinStackChanged()
{
    UnsubscribeToSkinStackChanged();
    if (!Wrestler) return;
    for (const Ptr<SkinData>& skin : SkinDataManager::Instance().GetDatabase()) {
        if (skin->SSGroupID() != Wrestler->Form->GroupID()) continue;
        NewSkinsStackManager::SubscribeToChanged(skin->ID, Bind(this, &WrestlerTileScript::UpdateSkinStackCount));
        m_watchedSkins.emplace_back(skin->ID);
    }
}

void WrestlerTileScript::UnsubscribeToSkinStackChanged()
{
    for (const std::string& skin : std::exchange(m_watchedSkins, {}))
        NewSkinsStackManager::UnsubscribeFromChanged(skin, Bind(this, &WrestlerTileScript::UpdateSkinStackCount));
}

void WrestlerTileScript::RefreshTorvoQuestBadgesUI()
{
    if (!PlayerInfoScript::HasInstance() || !PlayerInfoScript::Instance()->HasTorvoQuest()) return;
    const Ptr<NewbieTorvoQuest_R33> quest = PlayerInfoScript::Instance()->ActiveTorvoQuest();
    const std::string id = quest && TileMode == WrestlerTileMode::RosterInventory ? quest->ID : "";
    const bool helps = id == "TQ_SS_UPGRAGE_STAT" || id == "TQ_SS_UPGRAGE_MOVE" || id == "TQ_SS_MAX" ||
                       (id == "TQ_SS_ENHANCE" && (m_labels.max || m_labels.evoReady));
    for (const TorvoBadgeData& badge : mTorvoQuestBadges) badge.Populate(helps);
}

// ---- Superstars for subscribers

void WrestlerTileScript::ShowSubscription(bool active)
{
    const bool isForSubscribers = Wrestler && Wrestler->Form->isJQVS();
    Switch(icActive, isForSubscribers && active);
    Switch(icInactive, isForSubscribers && !active);
    if (!isForSubscribers) return;
    if (const Ptr<SubscriptionGroupData> group = SubscriptionGroupDataManager::Instance().GetData(Wrestler->Form->JqvsSubsGroupID(), true))
        SharedSpritesHolder::StartLoadODL(SubsGroupIcon(!active), group->IconTexture2nd);
}

void WrestlerTileScript::OnSubscriptionChange(bool)
{
    if (Wrestler && Wrestler->Form->isJQVS())
        ShowSubscription(PlayerInfoScript::Subscriptions().IsSubscriber(Wrestler->Form->JqvsSubsGroupID()));
}

// ---- What single features add

static void MoveToHeight(const Ref<SceneObject>& part, float y)
{
    Transform& place = part->GetTransform();
    place.SetLocalPosition({place.GetLocalPosition().x, y, 0});
}

static constexpr float kBelowShards = -111; // where their bar takes the usual place

void WrestlerTileScript::PopulateCSSBoost(const CSSTourDataBase_R48& tour, std::optional<int> currencyBonus)
{
    if (!objCSSBoosted) return;
    MoveToHeight(objCSSBoosted, mSortDisplayType == Badge::Shard ? kBelowShards : -84);
    objCSSBoosted->SetActive(currencyBonus.has_value());
    Write(lblBoostPoint, currencyBonus ? Grouped(*currencyBonus) : "");
    if (!currencyBonus) return;

    Empty(rbeCurrencyIcon);
    if (const Ref<UICSSBoostedIcon_R44> icon = UICSSBoostedIcon_R44::CreateInstance(rbeCurrencyIcon))
        icon->SetData(tour.GetRBEEventData()).SetFlagShowIconC(true).Build(UICSSBoostedIcon_R44::Location::None, 25);
}

void WrestlerTileScript::PopulateEquippedBossBreaker()
{
    if (!bossBreakerGO || !bossBreakerIcon) return;
    const Ptr<BossBreakerItem> breaker = Wrestler ? Wrestler->equipedBossBreaker : nullptr;
    bossBreakerGO->SetActive(bool(breaker));
    if (!breaker) return;

    ZQXResourceManager::LoadOnDemandLooseTextureToImage(breaker->Form->icon(), bossBreakerIcon);
    Write(bossBreakerLvlText, ZQXLocalization::Fill("!!R53_LEVEL", breaker->Level));
    MoveToHeight(bossBreakerGO, mSortDisplayType == Badge::Shard ? kBelowShards : -98.9f);
}

void WrestlerTileScript::ActiveShardExpConversion()
{
    if (!Wrestler) return;
    Switch(shardExpImage, true);
    Write(shardExpTxt, ZQXLocalization::Fill("!!R57_SHARD_CONVERSION_EXP", Wrestler->Form->SSGroup()->GetTierRateLevelPoster()));
}

void WrestlerTileScript::HideBossBreakerObject() { Switch(bossBreakerGO, false); }
void WrestlerTileScript::ActiveBoostPoster() { Switch(boostPosterImage, Wrestler && Wrestler->IsPlayerOwned); }
void WrestlerTileScript::EnableMoveUpGradeIcon() { Switch(mMoveUpgradeLabel, true); }
