#include "items/flags/FlagBonusController.h"

#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "data/GameConstants.h"
#include "engine/core/DelayedCalls.h"
#include "engine/core/Numbers.h"
#include "engine/core/Text.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/Layout.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "items/flags/UserFlagData.h"
#include "ui/TemplateParts.h"
#include "ui/text/Fraction.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(FlagBonusController) { FIELDS(thisRect, bonusTiles) }
DESCRIBE(FlagBonusTile) { FIELDS(bonusDesc) }
DESCRIBE(FlagBonusTileUpgraded)
{
    FIELDS(bonusDesc, TextBonusOldBoost, TweenOpen, TweenOpenNew, TweenNewIconRepeat, TweenBonusOldBoost)
    OPERATIONS(playNewIcon)
}
DESCRIBE(BonusTierFlagInfo) { FIELDS(parentObject, bonusTilePrefab, LevelText) }

// What no buff describes, its own row does.
std::string FlagBonusController::Describe(const BoostItem& boost)
{
    const std::string text = BuffData(boost).DescColor;
    return text.empty() ? ZQXLocalization::Get(boost.Description) : text;
}

void FlagBonusController::Populate(const List<Ptr<BoostItem>>& boosts)
{
    for (const Ref<Text>& label : bonusTiles) Switch(label, false);
    for (int i = 0; i < boosts.Count(); ++i) {
        if (i == bonusTiles.Count()) bonusTiles.Add(Instantiate(bonusTiles[0], GetObject()));
        Write(bonusTiles[size_t(i)], Describe(*boosts[size_t(i)]));
        Switch(bonusTiles[size_t(i)], true);
    }
    Layout::Rebuild(thisRect->GetObject());
}

float FlagBonusController::GetHeight() const { return thisRect->GetSize().y; }

float FlagBonusController::MeasureRow(const UserFlagData& flag)
{
    Populate(flag.GetFlagBoosts(""));
    return TFUtils::CalculateFlagHeight(GetHeight());
}

void FlagBonusTile::Populate(const Ptr<BoostItem>& shown)
{
    boost = shown;
    Write(bonusDesc, FlagBonusController::Describe(*boost));
}

// ---- After an upgrade

static double StrengthOf(const BoostItem& boost)
{
    double value = 0;
    if (!boost.bData || !TryParseNumber(boost.bData->BoostResultValue1, value)) return 0;
    return boost.bData->Buff == GameConstants::BattleSpeedUpBoostStr ? value / 100 : value;
}

Routine FlagBonusTileUpgraded::Populate(Ptr<BoostItem> newBoost, Ptr<BoostItem> currentBoost)
{
    upgradedStr = FlagBonusController::Describe(*newBoost);
    Write(bonusDesc, currentBoost ? FlagBonusController::Describe(*currentBoost) : upgradedStr);
    const double increase = currentBoost ? StrengthOf(*newBoost) - StrengthOf(*currentBoost) : 0;
    isPlayValueUp = increase > 0;
    Write(TextBonusOldBoost, isPlayValueUp ? " +" + Fraction(RoundHalfAway(increase, 2)) : "");
    Switch(TextBonusOldBoost, isPlayValueUp);
    PlayTween(currentBoost ? TweenOpen : TweenOpenNew);
    co_await NextFrame();
}

void FlagBonusTileUpgraded::playNewIconRepeat() { Invoke(this, "playNewIcon", 0, 3); }
void FlagBonusTileUpgraded::playNewIcon() { PlayTween(TweenNewIconRepeat); }

void FlagBonusTileUpgraded::playValueUp()
{
    if (isPlayValueUp) Write(bonusDesc, upgradedStr);
}

// ---- Higher levels

void BonusTierFlagInfo::Populate(const UserFlagData& flag, bool isFirst)
{
    constexpr float kNextWidth = 420, kLaterWidth = 336;
    GetObject().GetRectTransform().SetWidth(isFirst ? kNextWidth : kLaterWidth);
    Write(LevelText, ZQXLocalization::Fill("!!PERK_TIER", flag.flagData->level));
    Empty(parentObject);
    for (const Ptr<BoostItem>& boost : flag.GetFlagBoosts(""))
        Instantiate(bonusTilePrefab, parentObject)->GetComponent<FlagBonusTile>()->Populate(boost);
}
