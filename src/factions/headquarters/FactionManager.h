#pragma once
#include "core/Singleton.h"
#include "engine/core/Event.h"
#include "factions/headquarters/FactionData.h"
#include "factions/headquarters/LockBoxDetailsData.h"

class FactionMissionsData;
class FactionTiersData;
class Image;
class Sprite;
struct Color;

// The headquarters of the player's faction: what the server has told of them, and what the faction's level offers there.
class FactionManager : public Singleton<FactionManager> {
    COMPONENT(FactionManager, Singleton<FactionManager>)
public:
    static void MakeInstance();                    // unless there is one
    Ptr<FactionTiersData> factionTierData() const; // what its level offers; may be none
    Ptr<FactionTiersData> nextTierData() const;    // may be none
    bool IsAbleToGoToNextTier() const;             // it has gathered all that the next one takes
    int GetTokenCount(std::string_view item) const { return PlayerFaction->playerFactionInventorydata.GetItemAmountById(item); }

    // ---- MissionLooks: how outings look, by what they are and how rare. Images that a screen doesn't have are left out.
    static void LoadMissionTypeImageInfo(const Ptr<FactionMissionsData>& mission, const Ref<Image>& icon, const Ref<Image>& glow = nullptr,
        const Ref<Image>& frame = nullptr, const Ref<Image>& ground = nullptr);
    static Color GetColor(const Ptr<FactionMissionsData>& mission);
    static Ptr<Sprite> GetBonusObjectiveRewardSprite(
        int rewardType, int tier); // 0: the faction's coins, more with each tier; else merchandise

    // ---- For developers: the level changes here as they have asked the server to change it. Each hears of it once.
    void OnCheatLevelUpSuccess();
    void OnCheatLevelUpSuccess_R47(int level);
    void OnCheatLevelUpToNextTier(); // to just before it
    void OnCheatResetFactionLevelTo1();

    void OnEnabled() override;

    const Ptr<FactionData> PlayerFaction = New<FactionData>();
    LockBoxDetailsData lockBoxDetails;    // of the faction that was looked at last
    Event<> OnDoneUpdateMerchItemExpired; // something has left the shelf of the merchandise

private:
    void HandleOnItemExpired(const Ptr<MerchStoreItemResponseData>& item);
};
