#include "items/belts/plates/RuneReinforceEffectTile_R39.h"

#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Format.h"
#include "engine/ui/Text.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "ui/TemplateParts.h"
#include "ui/tweens/UITweenController.h"

DESCRIBE(R41_SecondaryEffectAnimation)
{
    FIELDS(barActive, textAnim)
    OPERATIONS(ShowBarActive)
}
DESCRIBE(R41_SecondaryTextAnimation)
{
    FIELDS(effectTile)
    OPERATIONS(UpdateEffectValue)
}
DESCRIBE(RuneReinforceEffectTile_R39)
{
    TEMPLATE("Prefabs/Runes/Growth");
    FIELDS(mEffectDescLbl, mEffectValueLbl)
    OPTIONAL_FIELDS(mNextEffectValueLbl, mMaxValueLbl, mTweenEffectUpgraded, mTweenUnlockNewEffect, secondaryEffectAnimation)
}

static constexpr Color kWhite{1, 1, 1, 1}, kGreen{0.48f, 0.88f, 0.63f, 1};

void R41_SecondaryEffectAnimation::ShowAnim()
{
    Switch(Ref(this), true);
    Switch(barActive, false);
    textAnim->Play();
}

void R41_SecondaryEffectAnimation::ShowBarActive() { Switch(barActive, true); }

void R41_SecondaryEffectAnimation::Reset()
{
    Switch(barActive, false);
    Switch(Ref(this), false);
}

void R41_SecondaryTextAnimation::UpdateEffectValue() { effectTile->UpdateSecondaryEffectValue(); }

// ---- The effect

void RuneReinforceEffectTile_R39::Clear()
{
    secondEffectData.reset();
    buffRuneEffectData = nullptr;
    ResetTextEffectColor();
    for (const Ref<Text>& label : {mNextEffectValueLbl, mMaxValueLbl}) Switch(label, false);
}

void RuneReinforceEffectTile_R39::ResetTextEffectColor()
{
    mEffectValueLbl->SetColor(kWhite);
    if (secondaryEffectAnimation) secondaryEffectAnimation->Reset();
}

void RuneReinforceEffectTile_R39::PlayEffectUpgraded() { PlayTween(mTweenEffectUpgraded); }

void RuneReinforceEffectTile_R39::PlayEffectUnlockedNewSecEffect()
{
    PlayEffectUpgraded();
    PlayTween(mTweenUnlockNewEffect);
}

void RuneReinforceEffectTile_R39::PopulatePrimaryEffect(const Ptr<RuneItem_R39>& rune, bool isRaised)
{
    buffRuneEffectData = rune && rune->data ? rune->data->PrimaryEffect() : nullptr;
    if (!buffRuneEffectData) return;
    mRuneItem = rune;
    Write(mEffectDescLbl, buffRuneEffectData->Name() + ":");
    Switch(mMaxValueLbl, !IsMax());
    Write(mMaxValueLbl, GetMaxValueString(rune->PrimaryEffectValue(RuneItem_R39::kMaxLevel)));
    if (!isRaised) return ShowPrimaryValue(false);
    PlayEffectUpgraded();
    StartRoutine(ShowRaisedValueSoon());
}

bool RuneReinforceEffectTile_R39::IsMax() const { return mRuneItem && mRuneItem->IsMaxLevel(); }

std::string RuneReinforceEffectTile_R39::GetMaxValueString(float value) const
{
    return ZQXLocalization::Fill("!!R39_RUNE_VAL_MAX_DESC", buffRuneEffectData->ValueText(value));
}

Routine RuneReinforceEffectTile_R39::ShowRaisedValueSoon()
{
    co_await Seconds(0.55f);
    ShowPrimaryValue(/*isRaised=*/true);
}

void RuneReinforceEffectTile_R39::ShowPrimaryValue(bool isRaised)
{
    const auto valueAt = [this](int level) { return buffRuneEffectData->ValueText(mRuneItem->PrimaryEffectValue(level)); };
    Write(mEffectValueLbl, valueAt(mRuneItem->Level));
    mEffectValueLbl->SetColor(isRaised ? kGreen : kWhite);
    Switch(mNextEffectValueLbl, !IsMax());
    Write(mNextEffectValueLbl, IsMax() ? "" : ">  " + valueAt(mRuneItem->NextLevel()));
}

// What has not grown stays as it stands.
void RuneReinforceEffectTile_R39::PopulateSecondaryEffect(const SecondEffectData& effect, bool isRaised)
{
    const Ptr<BuffRuneEffectData> row = effect.EffectData();
    if (!row) return;
    const bool isNew = !secondEffectData;
    if (!isNew && effect.Level <= secondEffectData->Level) return;
    secondEffectData = effect;
    buffRuneEffectData = row;
    if (!isRaised || !secondaryEffectAnimation) return ShowSecondaryValue(isRaised);
    if (isNew) PlayEffectUnlockedNewSecEffect();
    secondaryEffectAnimation->ShowAnim();
}

void RuneReinforceEffectTile_R39::ShowSecondaryValue(bool isRaised)
{
    if (!secondEffectData) return;
    Write(mEffectDescLbl, GetEffectDescription(secondEffectData->Level - 1));
    Write(mEffectValueLbl, buffRuneEffectData->ValueText(secondEffectData->Value));
    mEffectValueLbl->SetColor(isRaised ? kGreen : kWhite);
}

// How often it has been raised stands behind its name.
std::string RuneReinforceEffectTile_R39::GetEffectDescription(int timesRaised) const
{
    return buffRuneEffectData->Name() + (timesRaised < 1 ? "" : Format(" <color=@sky>({0})</color>", timesRaised)) + ":";
}

void RuneReinforceEffectTile_R39::PopulateMilestoneInfo(int level)
{
    Write(mEffectDescLbl, ZQXLocalization::Get("!!R39_BUFF_RUNE_UPGRADE_BONUS_SUBSTAT"));
    Write(mEffectValueLbl, ZQXLocalization::Fill("!!R39_PLATE_LEVEL_TITLE", level));
    mEffectValueLbl->SetColor(kWhite);
}
