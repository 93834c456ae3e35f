#include "items/belts/plates/RuneDetail_R39.h"

#include "battle/rules/BuffData.h"
#include "core/EngineUtils.h"
#include "core/OptionalFields.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Text.h"
#include "items/belts/plates/RuneEffectData.h"
#include "items/belts/plates/RuneItem_R39.h"
#include "items/belts/plates/RuneSetData.h"
#include "items/CurrencyData.h"
#include "ui/stack/ScreenInfo.h"
#include "ui/TemplateParts.h"

DESCRIBE(RuneEffectTile_R39)
{
    TEMPLATE("Prefabs/Runes/Effect");
    FIELDS(valEffectName, valEffect)
}
DESCRIBE(SkillRuneEffectItem_R41)
{
    TEMPLATE("Prefabs/Runes/SkillEffect");
    FIELDS(effectText)
}
DESCRIBE(RuneDetail_R39)
{
    TEMPLATE("Prefabs/Runes/Detail");
    FIELDS(primaryEffect, listSecondaryEffect, effectList, textSetEffect)
    OPTIONAL_FIELDS(runeTile, runeName, textRarity, textSetName, skillRuneName, skillRuneRarity, buffRuneGroup, skillRuneGroup,
        removeCostRuneIcon, removeCostValue)
}
DESCRIBE(BufflistDetailsBuffruneToolTip)
{
    TEMPLATE("Prefabs/Tooltip/Rune");
    FIELDS(RuneDetail)
}

// ---- Lines

static std::string WithoutColors(std::string text)
{
    text = ReplaceAll(text, "</color>", "");
    for (size_t from; (from = text.find("<color=")) != text.npos;) {
        const size_t end = text.find('>', from);
        if (end == text.npos) break;
        text.erase(from, end + 1 - from);
    }
    return text;
}

void RuneEffectTile_R39::Populate(const std::string& name, const std::string& value, bool removeColor)
{
    Write(valEffectName, removeColor ? WithoutColors(name) : name);
    Write(valEffect, value);
}

void SkillRuneEffectItem_R41::Pupulate(const BuffData& buff) { Write(effectText, buff.Desc); }

// ---- All of it

void RuneDetail_R39::Populate(const Ptr<RuneItem_R39>& rune, RuneTileMode mode)
{
    RuneItem = rune;
    if (!rune || !rune->data) return;
    const bool isBuff = rune->Type == RuneType::Buff;
    for (const Ref<SceneObject>& part : buffRuneGroup) Switch(part, isBuff);
    for (const Ref<SceneObject>& part : skillRuneGroup) Switch(part, !isBuff);
    if (runeTile) runeTile->Populate(rune, nullptr, "", mode);
    Write(runeName, rune->data->Name());
    if (isBuff) ShowBuffRune();
    else ShowSkillRune();
}

void RuneDetail_R39::ShowBuffRune()
{
    const RuneData& data = *RuneItem->data;
    Write(textRarity, ZQXLocalization::Get("!!R48_MEDAL_RARITY_" + ToUpper(NameOf(data.Rarity()))));
    const Ptr<RuneSetData> set = data.SetData();
    Switch(textSetName, bool(set));
    Switch(textSetEffect, bool(set));
    Write(textSetName, set ? set->Name() : "");
    Write(textSetEffect, set ? set->Describe() : "");

    const Ptr<BuffRuneEffectData> primary = data.PrimaryEffect();
    Switch(primaryEffect, bool(primary));
    if (primary) primaryEffect->Populate(primary->Name(), primary->ValueText(RuneItem->PrimaryEffectValue()), false);
    const List<SecondEffectData> others = data.SecondEffects();
    for (size_t i = 0; i < listSecondaryEffect.size(); ++i) {
        const Ptr<BuffRuneEffectData> effect = i < others.size() ? others[i].EffectData() : nullptr;
        Switch(listSecondaryEffect[i], bool(effect));
        if (effect) listSecondaryEffect[i]->Populate(effect->Name(), effect->ValueText(others[i].Value), true);
    }
}

void RuneDetail_R39::ShowSkillRune()
{
    Write(skillRuneName, RuneItem->data->Name());
    Write(skillRuneRarity, RuneItem->data->SkillRuneRarity());
    const BuffList buffs = RuneItem->data->GetBuffDatas(0, RuneType::Skill, RuneItem->ID);
    for (size_t i = 0; i < effectList.size(); ++i) {
        Switch(effectList[i], i < buffs.size());
        if (i < buffs.size()) effectList[i]->Pupulate(*buffs[i]);
    }
    ShowRemovalCost();
}

void RuneDetail_R39::ShowRemovalCost()
{
    if (!removeCostValue) return;
    const Ptr<CurrencyData> currency = CurrencyDataManager::Instance().GetCurrencyData(RuneItem->CurrencyID());
    if (currency && removeCostRuneIcon) currency->LoadTextureToImage(removeCostRuneIcon);
    Write(removeCostValue, EngineUtils::FormatTruncateLargeNum(RuneItem->data->RemovalCost()));
}

void BufflistDetailsBuffruneToolTip::Populate(Ptr<ScreenInfo> info) { RuneDetail->Populate(info->Get<Ptr<RuneItem_R39>>(BUFFRUNE)); }
