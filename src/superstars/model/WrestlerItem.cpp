/*
 * Builds superstars from table rows, opponents' data, quest loadouts and saved records, and
 * changes their level, start and trainers later. The constructors first let the default one size
 * the lists; those for rows, opponents and loadouts then take the row through StartWith, because
 * level, moves and health are all read from it. Lists of moves and badges are filled by place, and
 * null is a free place. An id without a row leaves Form null, and such an object is not filled any
 * further.
 */
#include "superstars/model/WrestlerItem.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "battle/rules/StatScalingData.h"
#include "campaign/QuestLoadoutData.h"
#include "core/TFUtils.h"
#include "engine/core/Json.h"
#include "engine/core/Log.h"
#include "engine/core/Numbers.h"
#include "factions/boss/BossBreakerItem.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "pvp/LKOpponentWrestlerData.h"
#include "superstars/model/AbilityItem.h"
#include "superstars/model/BadgeItem.h"
#include "superstars/model/Trainer.h"
#include "superstars/rows/AbilityData.h"
#include "superstars/rows/WrestlerData.h"
#include "superstars/rows/XPTableData.h"
#include "ui/stack/UIManager.h"

using Sizes = WrestlerDataManager;

static constexpr int kMaxSkins = 1000; // the server's count sizes a list

// A row without an experience curve has 0 experience at whatever level.
static int64_t XpForLevel(const WrestlerData& row, int level)
{
    const Ptr<XPTableData>& curve = row.XpTable();
    return curve ? curve->GetXpToReachLevel(level) : 0;
}

// The sizes are fixed here so that the code below can write by index. AbilitySet is not among
// them: its size depends on the row, and StartWith sets it.
WrestlerItem::WrestlerItem()
    : InnateCards(size_t(Sizes::INNATE_PER_WRESTLER)),
      LearnedCards(size_t(Sizes::MAX_CARD_TO_LEARN)),
      Loadout(size_t(Sizes::MAX_LOADOUT)),
      BadgeLoadout(size_t(Sizes::BADGES_PER_WRESTLER)),
      BadgeSet(size_t(Sizes::BADGES_PER_WRESTLER))
{
}
WrestlerItem::~WrestlerItem() = default;

// Takes the row, starts on its rung, and makes room for the moves in use.
void WrestlerItem::StartWith(Ptr<WrestlerData> row)
{
    Form = std::move(row);
    if (!Form) return;
    // The row's own rung is only assumed as the start. Whoever knows the real one overwrites it
    // afterwards, as CreateNextSS and the constructor for opponents do.
    StartedRarity = Form->Rarity();
    StartedTier = Form->Tier();
    AbilitySet.resize(size_t(Form->AbilitySlot()));
}

WrestlerItem::WrestlerItem(std::string_view wrestlerID, int aiLevel)
    : WrestlerItem(WrestlerDataManager::Instance().GetData(wrestlerID), aiLevel)
{
}

WrestlerItem::WrestlerItem(Ptr<WrestlerData> data, int aiLevel) : WrestlerItem()
{
    StartWith(std::move(data));
    if (!Form) return;
    CurrentHP = HP();
    AILevel = aiLevel;
    // The innate moves must exist before the default set, which picks from them.
    PopulateInnateCards();
    PopulateDefaultAbilitySet();
    PopulatePassiveAbility();
    EquipSkin({});
    PopulateBossBreakerSet({});
}

WrestlerItem::WrestlerItem(Ptr<WrestlerData> data, const List<Ptr<AbilityItem>>& abilities, int aiLevel) : WrestlerItem()
{
    StartWith(std::move(data));
    CurrentHP = HP();
    AILevel = aiLevel;
    PopulateInnateCards();
    for (size_t i = 0; i < AbilitySet.size() && i < abilities.size(); ++i) {
        // A missing move leaves its place free, so those behind it do not move up.
        if (!abilities[i]) continue;
        auto isSameMove = [&](const Ptr<AbilityItem>& own) {
            return own && abilities[i]->Form && own->Form->AnimTrigger() == abilities[i]->Form->AnimTrigger();
        };
        // Moves with the same animation trigger count as the same. The superstar's own item is
        // then used in place of the one given, so InnateCards and AbilitySet share it.
        Ptr<AbilityItem> own = InnateCards.Find(isSameMove);
        AbilitySet[i] = own ? own : abilities[i];
    }
    PopulatePassiveAbility();
    EquipSkin({});
}

WrestlerItem::WrestlerItem(const LKOpponentWrestlerData& opData, int aiLevel, bool playerOwned, bool invasion) : WrestlerItem()
{
    StartWith(WrestlerDataManager::Instance().GetData(opData.ID));
    if (!Form) {
        LogError("An opponent's superstar that no table knows: " + opData.ID);
        return;
    }
    Xp = XpForLevel(*Form, opData.level);
    PopulateOpponentAbilitySet(opData.cards);
    PopulatePassiveAbility();
    // StartWith has set the stars of the row; they stay if the data names none.
    if (opData.StartedRarity > 0) StartedRarity = opData.StartedRarity;
    if (UIManager::HasInstance()) { // only screens need its entourage and its looks
        if (opData.trainers) {
            // A missing trainer is added as null, because the index in the list is the slot.
            for (const Ptr<Trainer>& trainer : *opData.trainers)
                Trainers.Add(trainer ? New<Trainer>(trainer->wrestlerID(), trainer->talent(), playerOwned, /*pvpOpponent*/ true) : nullptr);
        }
        EquipSkin(opData.skinVisualID);
        // Only the number of skins is known, so the list holds that many empty ids. A count of -5
        // gives none.
        acquiredSkinIDs.resize(size_t(std::clamp(opData.skinBoostCount, 0, kMaxSkins)));
    }
    for (size_t i = 0; i < BadgeSet.size() && i < opData.badges.size(); ++i)
        if (const Ptr<LKOpponentItemInfo>& badge = opData.badges[i]) BadgeSet[i] = New<BadgeItem>(badge->ID, badge->level);
    CurrentHP = HP();
    AILevel = aiLevel;
    effectsDataHelper = opData.GetWrestlerEffectsData();
    if (opData.beltItemOpponent) beltItemOpponent = New<BeltItemOpponent>(opData.beltItemOpponent.get());
    // An invasion brings its own health, and SetCurrentHP also notes the moment and a possible
    // injury. Unlocked innate moves replace the cards taken above; a place without one keeps its
    // card.
    if (invasion) {
        mInvasionTalent = opData.talent;
        SetCurrentHP(opData.hp);
        PopulateInnateCards();
        PopulateDefaultAbilitySet();
        PopulatePassiveAbility();
    }
    MomentPosterBoostItems = opData.MomentPosterBoostItems;
}

WrestlerItem::WrestlerItem(const QuestLoadoutData& loadout, double hpPercentage) : WrestlerItem()
{
    StartWith(WrestlerDataManager::Instance().GetData(loadout.WrestlerID()));
    if (!Form) {
        LogError("A foe that no table knows: " + loadout.WrestlerID());
        return;
    }
    Trainers = loadout.Trainers();
    SetWrestlerLevel(loadout.WrestlerLevel(), loadout.AILevel());
    PopulteScalingData(loadout); // before the moves, which it scales
    PopulateOpponentAbilitySet(loadout);
    PopulatePassiveAbility();
    // Share and points are set together, because GetCurrentHP works from the share while
    // HPUpdatedTime is 0. Half of 1001 is 500.5 and becomes 500, since halves go to the even
    // number.
    HPRemainPerc = hpPercentage;
    CurrentHP = ToInt(RoundHalfEven(HP() * hpPercentage));
    EquipOpponentSkin(loadout.SkinVisualID());
    acquiredSkinIDs.resize(size_t(std::clamp(loadout.SkinBoostCount(), 0, kMaxSkins)));
    PopulateBeltRuneTemplate(loadout);
}

WrestlerItem::WrestlerItem(const Value& record, bool isPlayerOwned) : WrestlerItem()
{
    // Set first, so that it is already known while the record is read.
    IsPlayerOwned = isPlayerOwned;
    Deserialize(record);
}

void WrestlerItem::PopulateInnateCards()
{
    const List<Ptr<AbilityData>>& rows = Form->InnateCards();
    // Ends at the first free place of the row. A row may hold at most INNATE_PER_WRESTLER moves,
    // the size of InnateCards.
    for (size_t i = 0; i < rows.size() && rows[i]; ++i) InnateCards[i] = New<AbilityItem>(rows[i], /*passive*/ false, /*consumable*/ false);
}

void WrestlerItem::PopulateDefaultAbilitySet()
{
    // The places share their items with InnateCards, so a level set through one list shows in the
    // other. A locked move leaves its place as it was.
    for (size_t i = 0; i < AbilitySet.size() && i < InnateCards.size(); ++i)
        if (InnateCards[i] && IsInnateCardUnlocked(*InnateCards[i])) AbilitySet[i] = InnateCards[i];
}

void WrestlerItem::PopulatePassiveAbility()
{
    PassiveAbility = Form->PassiveAbility() ? New<AbilityItem>(Form->PassiveAbility(), /*passive*/ true, /*consumable*/ false) : nullptr;
}

void WrestlerItem::PopulateOpponentAbilitySet(const List<Ptr<LKOpponentItemInfo>>& cards)
{
    for (size_t i = 0; i < AbilitySet.size(); ++i) {
        // Cleared first, so a place without a card ends up free and does not keep an earlier move.
        AbilitySet[i] = nullptr;
        if (i >= cards.size() || !cards[i]) continue;
        AbilitySet[i] = New<AbilityItem>(cards[i]->ID, /*passive*/ false);
        if (!AbilitySet[i]->Form) LogWarning("An opponent's move that no table knows: " + cards[i]->ID);
        AbilitySet[i]->ConvertTotalTPToLevelAndTP(Form->Rarity());
        // Set last, so that the level sent stands, whatever the conversion made of it.
        AbilitySet[i]->SetAbilityLevel(cards[i]->level);
    }
}

static void ScaleMove(AbilityItem& move, const StatScalingData& scaling)
{
    const GemType color = move.Form->CType();
    // The type decides which value is scaled. Bleeding is asked for apart from the type, so a
    // finisher that causes it gets both a scaled damage and a scaled bleed.
    if (move.Type == AbilityType::None) move.scaleDamage = scaling.CalculateScalingMoveDmg(color, move.Damage());
    if (move.Type == AbilityType::Finisher) move.scaleDamage = scaling.CalculateScalingFinisherbDmg(color, move.Damage());
    if (move.Type == AbilityType::Submission) move.scaleVal1 = scaling.CalculateScalingSubmissionbDmg(color, move.TriggerVal1());
    if (move.Form->TriggerScript() == "ChanceToCauseBleed") move.scaleBleedDamage = scaling.CalculateScaleBleedDmg(move.TriggerVal2());
}

void WrestlerItem::PopulateOpponentAbilitySet(const QuestLoadoutData& loadout)
{
    const List<QuestLoadoutEntry> entries = loadout.Entries();
    // The first entry without a move ends the list, whereas the overload for cards leaves a gap
    // and goes on.
    for (size_t i = 0; i < AbilitySet.size() && i < entries.size() && entries[i].Ability; ++i) {
        auto move = New<AbilityItem>(entries[i], Form->Rarity());
        move->ConvertTotalTPToLevelAndTP(Form->Rarity());
        if (statScalingData) ScaleMove(*move, *statScalingData);
        AbilitySet[i] = move;
    }
}

// From the server's list, [{"ID": "...", "level": 2}]. None for a boss breaker that is still locked.
static std::optional<int> FindBossBreakerLevel(const Value& unlocked, std::string_view id)
{
    if (!unlocked.IsList()) return std::nullopt;
    // An entry without a level gives 0 and still counts as unlocked; only a missing entry means
    // locked.
    for (const Value& entry : unlocked.List())
        if (entry.IsMap() && TFUtils::LoadString(entry, "ID", "") == id) return TFUtils::LoadInt(entry, "level", 0);
    return std::nullopt;
}

void WrestlerItem::PopulateBossBreakerSet(const Value& record)
{
    BossBreakerSet.clear();
    std::string equipped, levels;
    if (record.IsMap()) {
        equipped = TFUtils::LoadString(record, "BBEquip", "");
        levels = TFUtils::LoadString(record, "BB", "");
    }
    // The list is stored as JSON text inside the record. Without it the value is no list, and each
    // boss breaker below is added as locked, at level 0.
    const Value unlocked = levels.empty() ? Value() : Json::Parse(levels);
    const Style style = GetSSSubClass();
    for (const Ptr<BossBreakerData>& row : BossBreakerDataManager::Instance().GetDatabase()) {
        if (row->subclassType() != style) continue;
        const std::optional<int> level = FindBossBreakerLevel(unlocked, row->ID);
        BossBreakerSet.Add(New<BossBreakerItem>(row, level.value_or(0), level.has_value()));
        // Points to the item in the set and not to a second one. If the id equipped is not among
        // those of this subclass, equipedBossBreaker stays as it was.
        if (row->ID == equipped) equipedBossBreaker = BossBreakerSet.back();
    }
}

void WrestlerItem::SetWrestlerLevel(int wrestlerLevel, int aiLevel)
{
    // What is stored is the experience that reaches the level, so the row must be set before.
    Xp = XpForLevel(*Form, wrestlerLevel);
    AILevel = aiLevel;
}

void WrestlerItem::SetStartedRarity(int rarity)
{
    // A start above the present stars is ignored; otherwise HollowRarity would fall below 0.
    if (Form->Rarity() >= rarity) StartedRarity = rarity;
}

void WrestlerItem::UpdateTrainerInfo(const List<Ptr<Trainer>>& trainers, bool playerOwned)
{
    // Places are made only when there are none yet. A list that exists keeps its size, and
    // trainers beyond it are left out.
    if (Trainers.empty()) Trainers.resize(trainers.size());
    for (size_t i = 0; i < trainers.size() && i < Trainers.size(); ++i) {
        // A place passed over here keeps the trainer it had.
        if (!trainers[i] || trainers[i]->wrestlerID().empty() || Form->IsTrainerSlotLockedForWrestler(int(i))) continue;
        Trainers[i] = New<Trainer>(trainers[i]->wrestlerID(), trainers[i]->talent(), playerOwned, /*pvpOpponent*/ false);
    }
}

void WrestlerItem::AssignUniqueId()
{
    // One above the highest id in use: with 3, 7 and 5 owned, a superstar whose own id is 0 gets
    // 8. Its own id counts too, so another call never lowers it.
    for (const Ptr<WrestlerItem>& other : PlayerInfoScript::Resources().Wrestlers) UniqueId = std::max(UniqueId, other->UniqueId);
    ++UniqueId;
}

// Only stars count; a tier won by awakening does not make this true.
bool WrestlerItem::IsEvoed() const { return StartedRarity < Form->Rarity(); }
