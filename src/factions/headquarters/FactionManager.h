#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "factions/headquarters/FactionData.h"
#include "factions/headquarters/LockBoxDetailsData.h"

class FactionTiersData;

// The headquarters of the player's faction: what the server has told of them, and what the faction's level offers there.
class FactionManager : public Singleton<FactionManager> {
    COMPONENT(FactionManager, Singleton<FactionManager>)
public:
    static void MakeInstance();                    // unless there is one
    Ptr<FactionTiersData> factionTierData() const; // what its level offers; may be none
    bool IsAbleToGoToNextTier() const;             // it has gathered all that the next one takes

    void OnEnabled() override;

    const Ptr<FactionData> PlayerFaction = New<FactionData>();
    LockBoxDetailsData lockBoxDetails;    // of the faction that was looked at last
    Event<> OnDoneUpdateMerchItemExpired; // something has left the shelf of the merchandise

private:
    void HandleOnItemExpired(const Ptr<MerchStoreItemResponseData>& item);
};
