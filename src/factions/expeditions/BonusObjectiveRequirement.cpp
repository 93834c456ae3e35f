#include "factions/expeditions/BonusObjectiveRequirement.h"

#include "core/EngineUtils.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Text.h"
#include "factions/expeditions/BonusObjectiveIconScript.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/EraAndStableData.h"
#include "superstars/rows/WrestlerData.h"

using Superstars = BonusObjectiveRequirement::Superstars;

static std::string Short(int number) { return EngineUtils::FormatTruncateLargeNum(number); }

void BonusObjectiveRequirement::SetValue(const std::string& text)
{
    value = text;
    intValue = TFUtils::GetIntValue(text);
}

Superstars BonusObjectiveFilter::RemakeWrestlerDatas(const Superstars& superstars) const
{
    Superstars left;
    for (const Ptr<WrestlerItem>& each : superstars)
        if (Passes(*each)) left.Add(each);
    return left;
}

void BonusObjectiveCheckMeetRequirement::SetValue(const std::string& text)
{
    BonusObjectiveRequirement::SetValue(text);
    IsMeetRequirement({}); // nobody comes yet
}
bool BonusObjectiveCheckMeetRequirement::Compare(int have, const std::string& haveText, int need, const std::string& needText)
{
    requireText = Format("<color={0}>{1}</color>/{2}", have >= need ? "green" : "red", haveText, needText);
    return have >= need;
}

namespace {

// ---- Whether they are enough

class BonusObjectiveRequirement_Join_To_Earn : public BonusObjectiveCheckMeetRequirement {
public:
    bool IsMeetRequirement(const Superstars& superstars) override
    {
        return Compare(superstars.Count(), std::to_string(superstars.size()), 1, "1");
    }
    std::string GetDescription(const List<Ptr<BonusObjectiveFilter>>&) const override
    {
        return ZQXLocalization::Get("!!FACTION_MISSION_BO_JOIN_TO_EARN");
    }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetJoinToEarnRequire(); }
};

class BonusObjectiveRequirement_NUM : public BonusObjectiveCheckMeetRequirement {
public:
    bool IsMeetRequirement(const Superstars& superstars) override
    {
        return Compare(superstars.Count(), std::to_string(superstars.size()), intValue, value);
    }
    std::string GetDescription(const List<Ptr<BonusObjectiveFilter>>& filters) const override
    {
        const std::string who = filters.empty() ? ZQXLocalization::Get("!!FACTION_MISSION_BO_NOREQ") : filters[0]->GetDescription();
        if (filters.size() < 2) return ZQXLocalization::Fill("!!FACTION_MISSION_BO_ONLY", value, who);
        return ZQXLocalization::Fill("!!FACTION_MISSION_BO_SPECIFIC", value, who, filters[1]->GetDescription(), filters[1]->GetValueText());
    }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetNUMRequire(); }
};

class BonusObjectiveRequirement_Sum_Talent : public BonusObjectiveCheckMeetRequirement {
public:
    bool IsMeetRequirement(const Superstars& superstars) override
    {
        int sum = 0;
        for (const Ptr<WrestlerItem>& each : superstars) sum += each->Talent();
        return Compare(sum, Short(sum), intValue, Short(intValue));
    }
    std::string GetDescription(const List<Ptr<BonusObjectiveFilter>>&) const override
    {
        return ZQXLocalization::Fill("!!FACTION_MISSION_BO_TOTAL_TALENT", Short(intValue));
    }
    std::string GetInventoryRequireText() const override { return Format("<color=red>{0}</color>", Short(intValue)); }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetSumTalentRequire(); }
};

// ---- Who counts

class BonusObjectiveRequirement_NOREQ : public BonusObjectiveFilter {
public:
    std::string GetDescription() const override { return ZQXLocalization::Get("!!FACTION_MISSION_BO_NOREQ"); }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetWrestlerIcon(nullptr); }

protected:
    bool Passes(const WrestlerItem&) const override { return true; }
};

class BonusObjectiveRequirement_SS : public BonusObjectiveFilter {
public:
    void SetValue(const std::string& text) override
    {
        BonusObjectiveRequirement::SetValue(text);
        wrestlerData = WrestlerDataManager::Instance().Find([&](const WrestlerData& row) { return row.GroupID() == text; });
    }
    std::string GetDescription() const override { return ZQXLocalization::Get(wrestlerData ? wrestlerData->Name() : value); }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetWrestlerIcon(wrestlerData); }

protected:
    bool Passes(const WrestlerItem& superstar) const override { return superstar.Form->GroupID() == value; }

private:
    Ptr<WrestlerData> wrestlerData;
};

// An era, or a class: "Color_Red".
class BonusObjectiveGroupFilter : public BonusObjectiveFilter {
public:
    void SetValue(const std::string& text) override
    {
        BonusObjectiveRequirement::SetValue(text);
        groupData = EraAndStableDataManager::Instance().GetData(text);
    }
    std::string GetDescription() const override { return ZQXLocalization::Get("!!BO_" + ToUpper(value)); }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetGroup(groupData); }

private:
    Ptr<EraAndStableData> groupData;
};
class BonusObjectiveRequirement_Era : public BonusObjectiveGroupFilter {
protected:
    bool Passes(const WrestlerItem& superstar) const override
    {
        const Ptr<EraAndStableData> era = superstar.GetEraData();
        return era && era->ID == value;
    }
};
class BonusObjectiveRequirement_Color : public BonusObjectiveGroupFilter {
protected:
    bool Passes(const WrestlerItem& superstar) const override
    {
        return value.find(NameOf(superstar.Form->GetWrestlerClass())) != std::string::npos;
    }
};

class BonusObjectiveRequirement_Level : public BonusObjectiveFilter {
public:
    std::string GetDescription() const override { return ZQXLocalization::Get("!!R23_FACTION_LEVEL"); }

protected:
    bool Passes(const WrestlerItem& superstar) const override { return superstar.Level() >= intValue; }
};

class BonusObjectiveRequirement_Talent : public BonusObjectiveFilter {
public:
    std::string GetDescription() const override { return ZQXLocalization::Get("!!TALENT"); }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetTalent(Short(intValue)); }

protected:
    bool Passes(const WrestlerItem& superstar) const override { return superstar.Talent() >= intValue; }
};

// "4SS": four stars and silver, or better. The letters are bronze, silver and gold.
class BonusObjectiveRequirement_Rarity : public BonusObjectiveFilter {
public:
    void SetValue(const std::string& text) override
    {
        BonusObjectiveRequirement::SetValue(text);
        stars = TFUtils::GetIntValue(text.substr(0, 1));
        const std::string_view letters = std::string_view(text).substr(std::min<size_t>(1, text.size()));
        tier = letters == "SG" ? WrestlerTier::Gold : letters == "SS" ? WrestlerTier::Silver : WrestlerTier::Bronze;
    }
    std::string GetDescription() const override { return ZQXLocalization::Get("!!RARITY"); }
    std::string GetValueText() const override
    {
        const std::string text = ZQXLocalization::FillTag("!!ROSTER_ENHANCE_RARITY_INFO", "<star_count>", std::to_string(stars));
        return ReplaceAll(text, "<tier>", WrestlerTIerExtensions::ToLocalizedString(tier));
    }
    void SetTexture(BonusObjectiveIconScript& icon) const override { icon.SetRarity(stars, tier); }

protected:
    bool Passes(const WrestlerItem& superstar) const override
    {
        return superstar.Form->TierRarityToInt() >= WrestlerDataManager::TierRarityToInt(stars, tier);
    }

private:
    int stars = 0;
    WrestlerTier tier = WrestlerTier::Bronze;
};

template <class T>
Ptr<BonusObjectiveRequirement> MakeOf()
{
    return New<T>();
}

#define KIND(name) {#name, MakeOf<BonusObjectiveRequirement_##name>}
constexpr struct {
    std::string_view name;
    Ptr<BonusObjectiveRequirement> (*make)();
} kKinds[] = {KIND(Join_To_Earn), KIND(NUM), KIND(Sum_Talent), KIND(NOREQ), KIND(SS), KIND(Era), KIND(Color), KIND(Level), KIND(Talent),
    KIND(Rarity)};
#undef KIND

} // namespace

Ptr<BonusObjectiveRequirement> BonusObjectiveRequirement::Make(std::string_view kind, const std::string& value)
{
    for (const auto& [name, make] : kKinds) {
        if (name != kind) continue;
        Ptr<BonusObjectiveRequirement> requirement = make();
        requirement->SetValue(value);
        return requirement;
    }
    return nullptr;
}
