#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/BuffData.h"
#include "items/belts/BeltItem_R39.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/RuneData.h"
#include "items/belts/RuneItem_R39.h"
#include "superstars/model/WrestlerEffectDataHelper.h"
#include "superstars/model/WrestlerItem.h"

// What belts and their runes give in battle.

BuffList BeltRuneManager_R39::GetBeltRuneBuffs(const WrestlerItem& wrestler, bool isOpponent)
{
    if (!isOpponent) {
        const Ptr<BeltItem_R39> belt = PlayerInfoScript::Resources().GetBeltRuneManager()->GetSsBelt(wrestler);
        return belt ? belt->GetBuffData(/*includeRuneSet*/ true, /*includeRune*/ true) : BuffList();
    }
    BuffList buffs;
    for (const Ptr<WrestlerEffectDataHelper>& effect : wrestler.effectsDataHelper) {
        if (effect->IsSkillRune()) buffs.AddAll(BuffData::ParseList(*effect));
        else if (Ptr<BuffData> buff = BuffData::Parse(*effect)) buffs.Add(buff);
    }
    if (wrestler.beltItemOpponent) buffs.AddAll(wrestler.beltItemOpponent->ListBuff);
    return buffs;
}

void BeltRuneManager_R39::GetBeltRuneBuffsOfBeltItem(BuffList& buffs, const BeltItem_R39& belt, const List<Ptr<RuneItem_R39>>& runes)
{
    buffs.AddAll(belt.GetBuffData(/*includeRuneSet*/ true, /*includeRune*/ false));
    for (const Ptr<RuneItem_R39>& rune : runes)
        if (rune->data) buffs.AddAll(rune->data->GetBuffDatas(rune->Level, rune->Type, rune->ID));
}
