#include "events/returning/WelcomeGift.h"

#include "app/profile/GameStateData.h"
#include "app/profile/LKResourceData.h"
#include "app/profile/PlayerInfoScript.h"
#include "engine/core/Guard.h"
#include "engine/core/Json.h"
#include "items/RewardEntry.h"
#include "superstars/model/WrestlerItem.h"
#include "superstars/rows/PosterData.h"
#include "superstars/rows/WrestlerData.h"

static std::string FindSuperstar(const Value& parts)
{
    return parts.Count() > 1 && parts[1].IsMap() && parts[1].Count() > 0 ? parts[1].Map().ValueAt(0).To<std::string>() : "";
}

WelcomeGift WelcomeGift::Read(std::string_view text)
{
    WelcomeGift gift;
    Guarded("a gift for a returning player", [&] {
        const Value parts = text.empty() ? Value() : Json::Parse(text);
        if (!parts.IsList() || parts.Count() == 0) return;
        if (parts[0].IsMap())
            for (const auto& [item, amount] : parts[0].Map()) gift.rewards.Add(New<RewardEntry>(item, amount.To<int>()));
        gift.superstar = FindSuperstar(parts);
        if (gift.superstar.empty()) return;
        const Ptr<PosterData> poster =
            PosterDataManager::Instance().Find([&](const PosterData& row) { return row.WrestlerID() == gift.superstar; });
        if (poster) gift.rewards.Add(New<RewardEntry>(poster->ID, 1));
    });
    return gift;
}

std::string WelcomeGift::superstarToRecruit() const
{
    if (superstar.empty()) return "";
    Ptr<WrestlerData> row = WrestlerDataManager::Instance().GetData(superstar);
    if (!row) row = WrestlerDataManager::Instance().Find([&](const WrestlerData& one) { return one.GroupID() == superstar; });
    if (!row) return "";
    const bool isOwned = PlayerInfoScript::Resources().Wrestlers.Any(
        [&](const Ptr<WrestlerItem>& one) { return one->Form && one->Form->GroupID() == row->GroupID(); });
    const std::string& newest = PlayerInfoScript::State().NewSSRewardReactivationID;
    return !isOwned || newest == superstar || newest == row->ID ? std::string(row->ID) : "";
}
