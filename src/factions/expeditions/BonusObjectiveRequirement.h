#pragma once
#include "engine/core/List.h"
#include "superstars/Forward.h"

#include <string>

class BonusObjectiveIconScript;

// What a tier of a bonus objective asks of the superstars who go along. The table names each kind, with a value:
//
//     Ptr<BonusObjectiveRequirement> three = BonusObjectiveRequirement::Make("NUM", "3"); // none for an unknown kind
class BonusObjectiveRequirement {
public:
    using Superstars = List<Ptr<WrestlerItem>>;

    static Ptr<BonusObjectiveRequirement> Make(std::string_view kind, const std::string& value);
    virtual ~BonusObjectiveRequirement() = default;
    virtual void SetValue(const std::string& text);
    virtual void SetTexture(BonusObjectiveIconScript&) const {}

    std::string value;
    int intValue = 0; // 0 when the value is no number
};

// Leaves those of a certain kind: superstars of an era, or with much talent.
class BonusObjectiveFilter : public BonusObjectiveRequirement {
public:
    Superstars RemakeWrestlerDatas(const Superstars& superstars) const; // in their order
    virtual std::string GetDescription() const = 0;
    virtual std::string GetValueText() const { return value; }

protected:
    virtual bool Passes(const WrestlerItem& superstar) const = 0;
};

// Whether those who are left are enough.
class BonusObjectiveCheckMeetRequirement : public BonusObjectiveRequirement {
public:
    void SetValue(const std::string& text) override;
    virtual bool IsMeetRequirement(const Superstars& superstars) = 0; // writes `requireText`, too
    virtual std::string GetDescription(const List<Ptr<BonusObjectiveFilter>>& filters) const = 0;
    virtual std::string GetInventoryRequireText() const { return requireText; } // while the player chooses

    std::string requireText; // how far they are: "2/3"

protected:
    bool Compare(int have, const std::string& haveText, int need, const std::string& needText);
};
