#include "factions/boss/BossItem.h"
#include "battle/rules/BoostData.h"
#include "battle/rules/BoostItem.h"
#include "battle/rules/BuffData.h"
#include "factions/boss/BossAbilityData.h"
#include "factions/boss/BossAbilityItem.h"
#include "factions/boss/PlayerBoostData.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/WrestlerData.h"

Ptr<BossAbilityState> BossAbilityState::Create(PlayerType side, Ptr<BossAbilityItem> item)
{
    auto state = New<BossAbilityState>();
    state->Owner = side;
    state->bossAbilityItem = std::move(item);
    return state;
}

BossItem::BossItem(Ptr<BossData> row) : Form(std::move(row))
{
    size_t next = 0;
    for (int count : Form->MoveNumbers) {
        List<Ptr<BossAbilityState>>& turn = BossAbilityStateTurnList.emplace_back();
        for (; count > 0 && next < Form->AbilitiesTurn.size(); --count) {
            const int index = Form->AbilitiesTurn[next++];
            if (index >= 0 && index < Form->Abilities.Count()) turn.Add(BossAbilityState::Create(PlayerType::Opponent, MakeAbility(index)));
        }
    }
    for (int index = 0; index < Form->Abilities.Count(); ++index) UniqueBossAbilityItems.Add(MakeAbility(index));
}

Ptr<BossAbilityItem> BossItem::MakeAbility(int index) const
{
    return New<BossAbilityItem>(BossAbilityDataManager::Instance().GetData(Form->Abilities[size_t(index)]), IsEveryTurnAbility(index));
}

Ptr<WrestlerItem> BossItem::BaseWrestlerItem()
{
    if (m_baseWrestler) return m_baseWrestler;
    const Ptr<WrestlerData> body = WrestlerDataManager::Instance().GetData(Form->SSID);
    if (!body) return nullptr;
    m_baseWrestler = New<WrestlerItem>(body, 0);
    if (!Form->SkinViualID.empty()) m_baseWrestler->EquipSkin(Form->SkinViualID);
    return m_baseWrestler;
}

BuffList BossItem::GetAttributeBuffs() const
{
    BuffList buffs;
    for (const std::string& id : Form->Attributes) {
        const Ptr<PlayerBoostData> attribute = PlayerBoostDataManager::Instance().GetData(id);
        if (const Ptr<BuffData> buff = attribute ? MakeAttributeBuff(*attribute) : nullptr) buffs.Add(buff);
    }
    return buffs;
}

Ptr<BuffData> BossItem::MakeAttributeBuff(const PlayerBoostData& attribute)
{
    const Ptr<BoostData> row = BoostDataManager::Instance().GetData(attribute.BoostID());
    if (!row) return nullptr;
    BoostItem boost(row);
    boost.SourceOverride = BuffSource::BossStrengthAndWeakness;
    boost.iconOvverride = attribute.Icon();
    boost.descriptionOverride = attribute.Description();
    return New<BuffData>(boost);
}
