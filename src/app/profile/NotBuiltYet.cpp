// What of the profile still has to be written.
#include "app/profile/LKCashContract.h"
#include "app/profile/PlayerInfoScript.h"
#include "app/profile/PlayerLeagueManager.h"
#include "app/profile/StackCountManager.h"
#include "app/profile/StaminaManager.h"
#include "app/profile/UserSuspensionManager.h"
#include "campaign/PVEManager_R46.h"
#include "core/TFUtils.h"
#include "engine/core/NotBuilt.h"

// The value behind return {} is the value-initialised one of the result type: false for a bool, 0
// for an int or a double. Such a false is no finding about a contract, so nothing may be concluded
// from it, neither here nor in the other functions of this shape.
auto LKCashContract::IsContractFinished() const -> bool { NOT_BUILT(); return {}; }
auto LKCashContract::CheckBaseBagAvailability() const -> bool { NOT_BUILT(); return {}; }
auto LKCashContract::GetNextBagAvailableTime() const -> int64_t { NOT_BUILT(); return {}; }
auto LKCashContract::IsBagReadyToOpen() const -> bool { NOT_BUILT(); return {}; }
auto LKCashContract::OpenBag() -> void { NOT_BUILT(); }
auto LKCashContract::GetTimeSinceLastTimeClaimed() const -> double { NOT_BUILT(); return {}; }
auto LKCashContract::IsReadyToStartCashContract() -> bool { NOT_BUILT(); return {}; }
auto ContractOffer::populateRelatedData() -> void { NOT_BUILT(); }
auto ContractOffer::findRelatedOffers() const -> List<Ptr<OffersData>> { NOT_BUILT(); return {}; }
auto ContractOffer::findActiveOfferData() const -> Ptr<OffersData> { NOT_BUILT(); return {}; }
auto ContractOffer::GetTimeLeft() const -> int { NOT_BUILT(); return {}; }
auto LKCashContractOffers::SyncData(const Value& offers) -> void { NOT_BUILT(); }
auto LKCashContractOffers::RemoveOffersForOwnedTokens() -> bool { NOT_BUILT(); return {}; }
auto LKCashContractOffers::RemoveExpiredOffers() -> bool { NOT_BUILT(); return {}; }
auto LKCashContractOffers::IsOfferValid(const OffersData& offer) const -> bool { NOT_BUILT(); return {}; }
auto LKCashContractOffers::GetOffer(const OffersData& offer) const -> Ptr<ContractOffer> { NOT_BUILT(); return {}; }
auto LKCashContractOffers::GetOffer(std::string_view contractId) const -> Ptr<ContractOffer> { NOT_BUILT(); return {}; }
auto LKCashContractOffers::FindRenewalOffer() const -> Ptr<ContractOffer> { NOT_BUILT(); return {}; }
auto LKCashContractOffers::FindAnyValidOffer() const -> Ptr<ContractOffer> { NOT_BUILT(); return {}; }
auto LKCashContractOffers::GetRenewalTimeLeft() const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::LoadFromDict(const Value& section) -> void { NOT_BUILT(); }
auto LKPlayerData::LoadFromDict_New(const Value& player) -> void { NOT_BUILT(); }
// banned, status and endMilliseconds stand side by side, and C++ turns a bool into an int and an
// int into an int64_t without a word. Arguments given in the wrong order therefore still compile.
// ParseBanStatus takes the same values in the same order, only without banned.
auto LKPlayerData::LoadBanStatus(bool banned, int status, int64_t endMilliseconds, const std::string& reason) -> void { NOT_BUILT(); }
auto LKPlayerData::ParseBanStatus(int status, int64_t endMilliseconds, const std::string& reason) -> BanParameters { NOT_BUILT(); return {}; }
auto LKPlayerData::SetSelectedWrestlerID(const std::string& id) -> void { NOT_BUILT(); }
auto LKPlayerData::RemoveFirstNotice() -> void { NOT_BUILT(); }
auto LKPlayerData::RemoveAllNotice(std::string_view type) -> void { NOT_BUILT(); }
// header and group are both string views, so the compiler can't tell them apart when they are
// swapped. The setter, the clearer and the getter all take header first and then group; keep that
// order in all three, or a count is stored under one pair and looked for under another.
auto LKPlayerData::SetSSBadgeStackInfo(std::string_view header, std::string_view group, int64_t count) -> void { NOT_BUILT(); }
auto LKPlayerData::ClearSSBadgeStackInfo(std::string_view header, std::string_view group) -> void { NOT_BUILT(); }
auto LKPlayerData::GetSSBadgeStackInfo(std::string_view header, std::string_view group) const -> int64_t { NOT_BUILT(); return {}; }
auto LKPlayerData::BlockUser(const std::string& id, const std::string& name) -> void { NOT_BUILT(); }
auto LKPlayerData::UnblockUser(const std::string& id) -> void { NOT_BUILT(); }
// The result says whether there is a name, and the name itself travels through the reference. The
// body leaves name as the caller passed it, so after a false the string still holds its old text
// and must not be read as an answer.
auto LKPlayerData::FindBlockedUserName(std::string_view id, std::string& name) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::SaveJoinRequest(const std::string& factionId) -> void { NOT_BUILT(); }
auto LKPlayerData::CanMakeNewRequest(std::string_view factionId) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::ClearJoinRequest() -> void { NOT_BUILT(); }
auto LKPlayerData::SetTimeForCreation() -> void { NOT_BUILT(); }
auto LKPlayerData::SetTimeForLevelUp() -> void { NOT_BUILT(); }
auto LKPlayerData::SetTimeForFTE() -> void { NOT_BUILT(); }
auto LKPlayerData::TimeSinceCreation() const -> double { NOT_BUILT(); return {}; }
auto LKPlayerData::GetTimeSinceLastLevelup() const -> double { NOT_BUILT(); return {}; }
auto LKPlayerData::GetTimeSinceLastFTEComplete() -> double { NOT_BUILT(); return {}; }
auto LKPlayerData::FactionCredit() const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::ResetChatStackCounter() -> void { NOT_BUILT(); }
auto LKPlayerData::ResetFactionFeudChatStackCounter() -> void { NOT_BUILT(); }
auto LKPlayerData::ResetAllianceChatStackCounter() -> void { NOT_BUILT(); }
auto LKPlayerData::ResetAllianceInvasionStackCounter() -> void { NOT_BUILT(); }
auto LKPlayerData::ResetAllianceActivityLogStackCounter() -> void { NOT_BUILT(); }
auto LKPlayerData::ResetFactionHomeStackCounter() -> void { NOT_BUILT(); }
auto LKPlayerData::ResetRecruitmentLogStackCounter() -> void { NOT_BUILT(); }
auto LKPlayerData::IsFirstTimeOpenVersusByGender() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::SetFirstTimeOpenVersusByGender(bool first) -> void { NOT_BUILT(); }
auto LKPlayerData::IsFirstTimeUniversalNode() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::SetFirstTimeUniversalNode(bool first) -> void { NOT_BUILT(); }
auto LKPlayerData::IsFirstTimeOpenFactionFeudByGender(GenderType gender) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::DoneFirstTimeOpenFactionFeudByGender(GenderType gender) -> void { NOT_BUILT(); }
auto LKPlayerData::ResetFirstTimeOpenFactionFeudByGender(GenderType gender) -> void { NOT_BUILT(); }
auto LKPlayerData::SearchInvasionTeamTimeLeft() const -> int64_t { NOT_BUILT(); return {}; }
auto LKPlayerData::CheckBossGBData() const -> List<std::string> { NOT_BUILT(); return {}; }
auto LKPlayerData::SetLocalPushNotification() -> void { NOT_BUILT(); }
auto LKPlayerData::SetRankXP(int64_t xp) -> void { NOT_BUILT(); }
auto LKPlayerData::RefreshRankXpData() -> void { NOT_BUILT(); }
// The result is a reference, so it needs an object that outlives the call. With return {} it would
// bind to a temporary that is gone before the caller can look at it. The static none lives until
// the program ends and is made once, the first time control gets here. std::remove_cvref_t takes
// the const and the & off the result type, because a reference can't be made from empty braces.
// The type is written out twice on the line, so change both together.
auto LKPlayerData::RankXpLevelData() -> const Ptr<XPLevelData>& { NOT_BUILT(); static std::remove_cvref_t<const Ptr<XPLevelData>&> none{}; return none; }
auto LKPlayerData::RankXpLevelDataAt(int64_t xp) const -> Ptr<XPLevelData> { NOT_BUILT(); return {}; }
auto LKPlayerData::GetPlayerRankFromXp(int64_t xp) const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::GetXpToReachRank(int rank) const -> int64_t { NOT_BUILT(); return {}; }
auto LKPlayerData::GetPlayerRank() -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::SetPlayerRankXP(int64_t xp, const Ptr<LKAnalyticsTransaction>& transaction) -> void { NOT_BUILT(); }
auto LKPlayerData::AddPlayerRankXP(int64_t xp, const Ptr<LKAnalyticsTransaction>& transaction) -> void { NOT_BUILT(); }
auto LKPlayerData::CheckForLevelUpFromXp(int64_t xpAdded, bool immediatePresentation) -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::CheckForLevelUp(int before, int now, bool immediatePresentation) -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::GetDailyGachaTokenAvailableTime() const -> int64_t { NOT_BUILT(); return {}; }
auto LKPlayerData::CheckDailyGachaTokenAvailability() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::ClaimDailyGachaToken() -> void { NOT_BUILT(); }
auto LKPlayerData::ResetDailyGachaRespawnTime() -> void { NOT_BUILT(); }
auto LKPlayerData::GetNextDailyRewardResetTime() const -> DateTime { NOT_BUILT(); return {}; }
auto LKPlayerData::GetDailyBagTokenAvailableTime() const -> int64_t { NOT_BUILT(); return {}; }
auto LKPlayerData::CheckDailyBagTokenAvailability() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::ClaimDailyBagToken(Callback<bool, const Value&> callback) -> void { NOT_BUILT(); }
auto LKPlayerData::ResetDailyBagRespawnTime() -> void { NOT_BUILT(); }
auto LKPlayerData::CheckResetAdvertCountToday() -> void { NOT_BUILT(); }
auto LKPlayerData::TrackAdWatch() -> void { NOT_BUILT(); }
auto LKPlayerData::TrackAdNoFillSeen() -> void { NOT_BUILT(); }
auto LKPlayerData::isVIPActive() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::GetVipLevel(int points) -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::GetVipRoomTier(int level) -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::lastVipPoint() const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::SetLastVipPoint(int points) -> void { NOT_BUILT(); }
auto LKPlayerData::lastUpTime() const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::SetLastUpTime(int seconds) -> void { NOT_BUILT(); }
auto LKPlayerData::currentVipLevelData() const -> Ptr<VIPLevelsData> { NOT_BUILT(); return {}; }
auto LKPlayerData::upTime() const -> int64_t { NOT_BUILT(); return {}; }
// The time is unsigned, and a subtraction below zero wraps instead of going negative. With an end
// of 0 and a present moment of 100, end minus now in 32 bits is 4294967196, which reads as a very
// long time left. Compare the two before subtracting, or widen them to int64_t first.
auto LKPlayerData::GetMaxSubsEndTime() const -> uint32_t { NOT_BUILT(); return {}; }
auto LKPlayerData::GetHealthBoostRatio(bool vipActive, int level) const -> float { NOT_BUILT(); return {}; }
auto LKPlayerData::GetVipPointBoost(bool vipActive, int level) const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::HasFunction(VIPFunctionType function) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::HasFunction(int level) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::isPlaySfxVipDoor() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::SetPlaySfxVipDoor(bool play) -> void { NOT_BUILT(); }
auto LKPlayerData::InitPlayerSubsData() -> void { NOT_BUILT(); }
auto LKPlayerData::UpdatePlayerSubsData(const Value& record) -> void { NOT_BUILT(); }
// group, pack and store are all strings, so a swapped pair compiles and goes unnoticed. The order
// to keep is group, end, pack, store. The overload above takes a single Value instead, and the
// number of arguments alone decides which of the two is called.
auto LKPlayerData::UpdatePlayerSubsData(const std::string& group, uint32_t end, const std::string& pack, const std::string& store, const Value& rewards, int status) -> void { NOT_BUILT(); }
auto LKPlayerData::UpdatePlayerUsedSubscriber() -> void { NOT_BUILT(); }
auto LKPlayerData::CheatRemovePlayerSubsData(std::string_view group) -> void { NOT_BUILT(); }
auto LKPlayerData::GetPlayerSubsData(std::string_view group) const -> Ptr<PlayerSubsData> { NOT_BUILT(); return {}; }
auto LKPlayerData::HaveAnyGroupIsSubscriber() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::HaveAnyGroupIdNonSubscribed() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::IsSubscriber(std::string_view group) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::IsFirstTimeSubscriber(std::string_view group) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::IsAnySubscriptionGroupNew() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::isAnyRewardAvaiable() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::SubsScheduleRewardUnclaimCount() const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::GetSubsMinEndTime() const -> Ptr<PlayerSubsData> { NOT_BUILT(); return {}; }
auto LKPlayerData::GetSubsPrivilegesBonus(SubsPrivilegeType type) const -> int { NOT_BUILT(); return {}; }
auto LKPlayerData::GetListSubsPrivilegesBonus(SubsPrivilegeType type) const -> List<std::string> { NOT_BUILT(); return {}; }
// An array has its size in its type, so {} doesn't mean empty here: it gives three elements, each
// 0. size() stays 3 and empty() stays false, so a caller has to look at the numbers and can't ask
// whether there are any elements.
auto LKPlayerData::GetSubsPrivilegesAutoClearTicket() const -> std::array<int, 3> { NOT_BUILT(); return {}; }
auto LKPlayerData::HasSubscriptionLTPvE() const -> bool { NOT_BUILT(); return {}; }
// subsGroup is a plain reference for handing something back, while book is only read. The body
// doesn't write to subsGroup, so next to a false result it still holds whatever the caller had in
// it.
auto LKPlayerData::CanAccessLTTour(std::string& subsGroup, std::string_view book) const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::IsAbleToUseFreeTrial() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::HasJQVS() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::HasJQVSWrestler() const -> bool { NOT_BUILT(); return {}; }
auto LKPlayerData::GetCurrentJQVSWrestler() const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKPlayerData::UpdateSBGData(const Value& data) -> void { NOT_BUILT(); }
auto LKResourceData::LoadFromDict(const Value& section) -> void { NOT_BUILT(); }
auto LKResourceData::DeserializeBadges(const Value& list) -> void { NOT_BUILT(); }
auto LKResourceData::DeserializeWrestlerSorts(const Value& list) -> void { NOT_BUILT(); }
auto LKResourceData::DeserializeWrestlers(const Value& list) -> void { NOT_BUILT(); }
auto LKResourceData::DeserializePosters(const Value& list) -> void { NOT_BUILT(); }
auto LKResourceData::DeserializeTokens(const Value& list) -> void { NOT_BUILT(); }
auto LKResourceData::InitUserFlags(const Value& flags) -> void { NOT_BUILT(); }
// As in RankXpLevelData, the reference points to a static that outlives the call. Each function
// has a none of its own, so the one here is a different object from the one in
// GetPlayerLeagueManager. A caller that keeps the reference rather than a copy of the Ptr goes on
// looking at this very object.
auto LKResourceData::GetBeltRuneManager() -> const Ptr<BeltRuneManager_R39>& { NOT_BUILT(); static std::remove_cvref_t<const Ptr<BeltRuneManager_R39>&> none{}; return none; }
auto LKResourceData::InitBeltRuneManager() -> void { NOT_BUILT(); }
auto LKResourceData::AddDebugRuneData(const Ptr<RuneItem_R39>& rune) -> void { NOT_BUILT(); }
auto LKResourceData::GetRuneItem(std::string_view id) -> Ptr<RuneItem_R39> { NOT_BUILT(); return {}; }
auto LKResourceData::GetPlayerLeagueManager() -> const Ptr<PlayerLeagueManager>& { NOT_BUILT(); static std::remove_cvref_t<const Ptr<PlayerLeagueManager>&> none{}; return none; }
auto LKResourceData::IsBlockComplete(std::string_view tutorialBlock) -> bool { NOT_BUILT(); return {}; }
// The map comes by value, so the function has a copy of its own: it can be changed or moved from
// without touching the caller's. A caller that is done with its map can hand it over with
// std::move and save the copying.
auto LKResourceData::SetCurrencyInventory(Map<std::string, int64_t> amounts) -> void { NOT_BUILT(); }
auto LKResourceData::Get_HSF_Currency(GemType wrestlerClass) const -> int64_t { NOT_BUILT(); return {}; }
auto LKResourceData::GetGachaTokenCount() const -> int64_t { NOT_BUILT(); return {}; }
auto LKResourceData::GetActiveGachaTokenCount() const -> int64_t { NOT_BUILT(); return {}; }
auto LKResourceData::GetItemAmount_r25(const RewardEntry& reward) const -> int64_t { NOT_BUILT(); return {}; }
// The length comes from TOTAL_AMBUSH_TICKET and is part of the type, so changing that constant
// changes the type for every caller that names it. The braces matter too: they set each element to
// 0, where a plain local std::array of int64_t would hold undefined values.
auto LKResourceData::GetAutoClearTicketsAmount() const -> std::array<int64_t, TOTAL_AMBUSH_TICKET> { NOT_BUILT(); return {}; }
auto LKResourceData::GetWrestlerInventoryPurchaseCost() const -> int64_t { NOT_BUILT(); return {}; }
// value is optional, so "nothing given" and 0.0 are two different things: test it with has_value()
// before reading it, and never take 0.0 as the sign that it is absent. id is only a view of the
// caller's text. Whatever has to remember it after the call needs a std::string of its own.
auto LKResourceData::SetCurrencyToInventoryLocal(std::string_view id, int64_t amount, Transaction why, bool ignoreToast, std::optional<double> value) -> void { NOT_BUILT(); }
// delta is signed, so the type lets a negative number through here, just as it does in
// ConsumeCurrencyFromInventoryLocal. The sign therefore can't tell the two directions apart; the
// choice of function does. The Set function above takes an amount in the same place, and both are
// int64_t, so the compiler won't notice a change given where a total belongs.
auto LKResourceData::AddCurrencyToInventoryLocal(std::string_view id, int64_t delta, Transaction why, bool ignoreToast, std::optional<double> value) -> void { NOT_BUILT(); }
auto LKResourceData::ConsumeCurrencyFromInventoryLocal(std::string_view id, int64_t delta, Transaction why, std::optional<double> value) -> void { NOT_BUILT(); }
auto LKResourceData::SetColorTPToInventory(std::string_view color, int amount, Transaction why, std::optional<double> value) -> void { NOT_BUILT(); }
auto LKResourceData::AddColorTPToInventory(std::string_view color, int amount, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::GetTimeToRefillRegenerationCurrency(std::string_view id, int minutes) const -> int64_t { NOT_BUILT(); return {}; }
auto LKResourceData::UpdateHealthPackUpdatedTime(uint32_t time) -> void { NOT_BUILT(); }
auto LKResourceData::GetTimeToRefillHealthPack() const -> int64_t { NOT_BUILT(); return {}; }
auto LKResourceData::GetTimeToRefillFightTickets() const -> uint32_t { NOT_BUILT(); return {}; }
auto LKResourceData::GetHealthPackCapacity() const -> int { NOT_BUILT(); return {}; }
auto LKResourceData::IsFightTicketBankMax() const -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::GetPlayerInventoryBadge_R51(bool isOpen, std::string_view openID) -> void { NOT_BUILT(); }
auto LKResourceData::GetTotalInventoryStackCount_r12(bool isBadgeR51, bool isOpen, std::string_view openID) -> int { NOT_BUILT(); return {}; }
auto LKResourceData::GetTotalInventoryStackCount() const -> int64_t { NOT_BUILT(); return {}; }
auto LKResourceData::SetLocalPushNotification() -> void { NOT_BUILT(); }
auto LKResourceData::ProcessUpdateInventory(const Value& update, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::SetPosterToInventory(std::string_view id, int64_t amount, Transaction why, std::optional<double> value) -> void { NOT_BUILT(); }
auto LKResourceData::AddPosterLocal(const Ptr<PosterData>& poster, int count, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::RemovePosterLocal(const Ptr<PosterData>& poster, int count, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::GetTotalPosterCount() const -> int { NOT_BUILT(); return {}; }
auto LKResourceData::SetTokenToInventory(std::string_view id, int64_t amount, Transaction why, std::optional<double> value) -> void { NOT_BUILT(); }
auto LKResourceData::AddTokenLocal(const Ptr<TokenData>& token, int delta, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::RemoveTokenLocal(const Ptr<TokenData>& token, int count, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::GetAllTokenCount() const -> int { NOT_BUILT(); return {}; }
auto LKResourceData::AddSkinsLocal(const List<Ptr<SkinData>>& skins, Transaction why, std::optional<double> value) -> void { NOT_BUILT(); }
auto LKResourceData::RemoveSkinsLocal(const List<std::string>& ids, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::AddBadge(const Ptr<BadgeItem>& badge, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::RemoveBadge(const Ptr<BadgeItem>& badge, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::GetBadge(int uniqueId) const -> Ptr<BadgeItem> { NOT_BUILT(); return {}; }
auto LKResourceData::R29_AddShards(std::string_view stashId, int64_t amount, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::SetSSTPToInventory(std::string_view groupId, int amount, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::CacheShardConversionTransaction(Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::TrySendShardConversionTransaction(int before, int after) -> void { NOT_BUILT(); }
auto LKResourceData::AddRewardInventoryItemLocal(const RewardEntry& reward, Transaction why, bool addToCollectedList) -> void { NOT_BUILT(); }
auto LKResourceData::IsInventoryItemAlreadyCollected(const RewardEntry& reward) const -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::IsInventoryItemAlreadyCollected(std::string_view id) const -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::AddInventoryItemToCollectedList(const RewardEntry& reward) -> void { NOT_BUILT(); }
auto LKResourceData::AddInventoryItemToCollectedList(std::string_view id) -> void { NOT_BUILT(); }
auto LKResourceData::GetCurrentWrestler() -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetSecondWrestler() const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetThirdWrestler(std::string_view secondId) const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::SetCurrentWrestler(const Ptr<WrestlerItem>& wrestler, int slot, bool skipJQVSVerification) -> void { NOT_BUILT(); }
auto LKResourceData::OverwritePlayerWrestlers(const Ptr<WrestlerItem>& wrestler) -> void { NOT_BUILT(); }
auto LKResourceData::GetPrevWrestler() -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetNextWrestler() -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::IsWrestlerSelected(const WrestlerItem& wrestler) const -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::IsWrestlerSetInStateData(const WrestlerItem& wrestler) const -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::HasWrestlersCanFightTheQuest(const QuestData& quest) const -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::GetWrestler(std::string_view id) const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetWrestlerFromFormId(std::string_view rowId) const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetWrestlerFromGroupId(std::string_view groupId) const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetWrestlerBySSGroupID(std::string_view groupId) const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetHighestTalentSS() const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto LKResourceData::GetTotalTalentOfAllWrestlers() const -> int { NOT_BUILT(); return {}; }
auto LKResourceData::GetTotalTalentOfWrestlersOnTeam(bool isPlayer) const -> int { NOT_BUILT(); return {}; }
auto LKResourceData::CompareTalentWrestler(const WrestlerItem& a, const WrestlerItem& b) -> int { NOT_BUILT(); return {}; }
auto LKResourceData::GetNumberStrongestSuperStars(int count) const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto LKResourceData::GetWrestlersForBeltRuneBadgeCheck(int max) const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto LKResourceData::SortWrestlerInventory() -> void { NOT_BUILT(); }
// The move comes as a const reference, but the wrestler comes as a Ptr by value. The function can
// thus point its own wrestler at another one without changing the caller's handle. The object
// behind the Ptr is still the caller's, and a change made through it is seen there.
auto LKResourceData::IsCardEquiped(const Ptr<AbilityItem>& move, Ptr<WrestlerItem> wrestler) -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::EquipCard(const Ptr<AbilityItem>& move, int slot, Ptr<WrestlerItem> wrestler) -> void { NOT_BUILT(); }
auto LKResourceData::UnequipCard(const Ptr<AbilityItem>& move, int slot, Ptr<WrestlerItem> wrestler) -> void { NOT_BUILT(); }
auto LKResourceData::UnequipCardOnSlot(int slot, Ptr<WrestlerItem> wrestler) -> void { NOT_BUILT(); }
auto LKResourceData::GetEquipedSlotForCard(const Ptr<AbilityItem>& move, Ptr<WrestlerItem> wrestler) -> int { NOT_BUILT(); return {}; }
auto LKResourceData::GetAvailableSlot(Ptr<WrestlerItem> wrestler) -> int { NOT_BUILT(); return {}; }
auto LKResourceData::GetWrestlerCard(std::string_view wrestlerId, std::string_view moveId) const -> Ptr<AbilityItem> { NOT_BUILT(); return {}; }
auto LKResourceData::LearnMove(int slot, const Ptr<AbilityItem>& move) -> void { NOT_BUILT(); }
auto LKResourceData::IsBadgeEquiped(const Ptr<BadgeItem>& badge, Ptr<WrestlerItem> wrestler) -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::EquipBadge(const Ptr<BadgeItem>& badge, int slot, Ptr<WrestlerItem> wrestler) -> void { NOT_BUILT(); }
auto LKResourceData::UnequipBadge(const Ptr<BadgeItem>& badge, int slot, Ptr<WrestlerItem> wrestler) -> void { NOT_BUILT(); }
auto LKResourceData::GetEquipedSlotForBadge(const Ptr<BadgeItem>& badge, Ptr<WrestlerItem> wrestler) -> int { NOT_BUILT(); return {}; }
auto LKResourceData::IsBadgeEquipedByAnyWrestler(const BadgeItem& badge) const -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::GetAllUnequipedBadges(int shapeFilter) const -> List<Ptr<BadgeItem>> { NOT_BUILT(); return {}; }
auto LKResourceData::EvoWrestlerToNextTierOrRarity() -> void { NOT_BUILT(); }
auto LKResourceData::RecoverFromInjury(const Ptr<WrestlerItem>& wrestler, bool fullHealth) -> void { NOT_BUILT(); }
auto LKResourceData::RecruitWrestler(const std::string& posterId, Callback<bool, const Value&> callback) -> void { NOT_BUILT(); }
auto LKResourceData::RecruitWrestlerR49(const std::string& posterId, Callback<bool, const Value&> callback, bool recruitByShard) -> void { NOT_BUILT(); }
auto LKResourceData::ProcessRecruitWrestler(const Value& record, Transaction why) -> void { NOT_BUILT(); }
// Two overloads share this name: one is given only the record, the other also the wrestler it
// belongs to. Both give back a bool, so leaving out the second argument still compiles and quietly
// picks the other one.
auto LKResourceData::ProcessUpdateWrestler(const Value& record) -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::ProcessUpdateWrestler(const Value& record, const Ptr<WrestlerItem>& wrestler) -> bool { NOT_BUILT(); return {}; }
auto LKResourceData::ProcessRemoveWrestler(const Value& record, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::RollbackWrestlerOnEndMatchError(const Value& records) -> void { NOT_BUILT(); }
auto LKResourceData::ReplaceWrestler(const Ptr<WrestlerItem>& wrestler) -> void { NOT_BUILT(); }
auto LKResourceData::AddWrestlerLocal(const Ptr<WrestlerItem>& wrestler, Transaction why) -> void { NOT_BUILT(); }
auto LKResourceData::GetMomentPosters() -> void { NOT_BUILT(); }
auto LKResourceData::ParseMomentPosters(const Value& states) -> void { NOT_BUILT(); }
auto LKResourceData::UpdateMomentPosterActivated(const Value& ids) -> void { NOT_BUILT(); }
auto LKResourceData::UpdateMomentPosterRarity(const Value& rarities) -> void { NOT_BUILT(); }
auto LKResourceData::UnlockMomentPoster(const Value& state) -> void { NOT_BUILT(); }
auto LKResourceData::LevelUpMomentPoster(const Value& state, int previousLevel) -> void { NOT_BUILT(); }
auto LKResourceData::GetInactiveMomentPosterIDs() const -> List<std::string> { NOT_BUILT(); return {}; }
auto LKResourceData::GetReadyToActiveMomentPosterIDs() const -> List<std::string> { NOT_BUILT(); return {}; }
auto LKResourceData::AnnounceReadyMomentPosters(const List<std::string>& inactiveBefore) const -> void { NOT_BUILT(); }
auto LKResourceData::UpdateMomentPosterWrestler() -> void { NOT_BUILT(); }
auto LKResourceData::GetBoostedWrestersByMomentPoster() const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto LKResourceData::GetNonBenefitWrestlerByMomentPoster() const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto LKResourceData::GetRedundantMomentPosterTokens() const -> List<MomentTokenConvertInfo> { NOT_BUILT(); return {}; }
auto LKResourceData::GetMomentPosterTabTitle(int tabType) const -> std::string { NOT_BUILT(); return {}; }
auto LKResourceData::CheckCurrencyForGacha(std::string_view id, int64_t delta, bool isAdd) -> void { NOT_BUILT(); }
auto LKResourceData::SelectFirstIfNone() -> void { NOT_BUILT(); }
auto GameStateData::SetActiveQuest(const Ptr<QuestData>& quest, const Ptr<ChapterData>& chapter) -> void { NOT_BUILT(); }
// For an enum, {} means the enumerator whose number is 0, or a bare 0 if none has that number.
// Putting a new mode at the front of such a list therefore changes what this gives, without a
// change on this line.
auto GameStateData::GetCurrentBattleMode() -> BattleMode { NOT_BUILT(); return {}; }
auto GameStateData::MainTotalInvasionPoint() -> int { NOT_BUILT(); return {}; }
auto GameStateData::invasionSingleWrestler() const -> Ptr<WrestlerItem> { NOT_BUILT(); return {}; }
auto GameStateData::invasionTagTeamWrestlers() const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto GameStateData::SetNotificationConfig(const Value& config, bool checkToSetResurfaceTime) -> void { NOT_BUILT(); }
auto GameStateData::HasClaimableRewards() const -> bool { NOT_BUILT(); return {}; }
// flag is a pointer to a bool, and the three bools behind it look alike at the call. The order is
// value, setOthers, invokeCallback; swapping any of them compiles. Nothing in the signature rules
// out a null flag, so it has to be checked before it is written through.
auto GameStateData::SetMode(bool* flag, bool value, bool setOthers, bool invokeCallback) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::RefreshPVEProgress(Callback<bool, const Value&> callback) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::DeserializePVEProgress(const Value& record) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::UpdatePVEProgress(const Value& record) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::ParsePVEAmbushData(const Value& record) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::UpdatePVEAmbushDataEndMatch(const Value& record) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::ParsePvEProgressForCSS(const Value& record) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::GetQuestDictObject(int difficulty, QuestPtr quest, ChapterPtr chapter) const -> Value { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::IsQuestUnlocked(int difficulty, QuestPtr quest, ChapterPtr chapter) const -> bool { NOT_BUILT(); return {}; }
// This overload answers with a bool and hands the count back through stars, while the next one
// takes a single node and returns the count itself. An int turns into a bool silently, so mixing
// the two up can compile: a count of 3 and a count of 1 both become true. The body doesn't write
// to stars, so the caller should give it a value before the call.
auto LKPVEProgressionData::GetQuestStarCount(int difficulty, QuestPtr quest, int& stars) const -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::GetQuestStarCount(const Value& node) -> int { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::GetChapterDict(const Value& tree, int difficulty, ChapterPtr chapter, bool autoadd) -> Value { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::GetQuestDictIn(const Value& tree, int difficulty, QuestPtr quest, bool autoadd) -> Value { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::CountNeverPlayedQuestInLeague(int difficulty, ChapterPtr chapter) const -> int { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::GetFightCardWrestlerList(int difficulty, ChapterPtr chapter) const -> List<std::string> { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::SetFightCardWrestlerList(int difficulty, ChapterPtr chapter, const List<std::string>& ids) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::GetFightCardLockedTotalTalent(int difficulty, ChapterPtr chapter) const -> int { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::ClearFightCardLockedTotalTalent(int difficulty, ChapterPtr chapter) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::GetQuestCSSClaimed(int difficulty, QuestPtr quest, int& timestamp) const -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::SetQuestCSSClaimed(int difficulty, QuestPtr quest, int timestamp) -> void { NOT_BUILT(); }
// A default string_view is empty and its data() is null, so it must not go to a function that
// wants a C string, such as strlen. A view also owns no text: what is returned here has to live on
// after the call, as a literal or a static does. A view of a local std::string would dangle.
auto LKPVEProgressionData::GetDifficultyKey(int difficulty) -> std::string_view { NOT_BUILT(); return {}; }
// The heading comes back as a std::string, unlike the key from GetDifficultyKey. It owns its text,
// so it may be put together inside the call from bookId and other pieces and is still valid for
// the caller.
auto LKPVEProgressionData::GetDictHeading(std::string_view bookId, const Value& book) -> std::string { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::GetDictHeadingFromLeague(std::string_view chapterId) -> std::string { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::LoadFromDict(const Value& section) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::DeserializeQuestProgression(const Value& document) -> void { NOT_BUILT(); }
// items is the caller's own list, passed by reference, and list is what is read. As items may
// already have something in it, whoever fills it has to decide between adding to it and replacing
// it; the signature promises neither.
auto LKPVEProgressionData::DeserializeCompletedMapNodes(List<std::string>& items, const Value& list) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::SetIntToTargetObject(const Value& node, std::string_view key, int value) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::GetTargetObject(const Value& node, std::string_view key, bool add) -> Value { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::IsChapterUnlocked(int difficulty, ChapterPtr chapter) const -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::IsChapterUnlocked(int difficulty, std::string_view chapterId) const -> bool { NOT_BUILT(); return {}; }
// Three numbers go back to the caller: the float as the result, and total and current through
// references. The body sets neither reference, so both need a value before the call. Where a rate
// is worked out as current over total, two ints divide as ints: 3 / 4 is 0, and only a cast to
// float makes it 0.75. A total of 0 has to be caught first.
auto LKPVEProgressionData::ChapterQuestCompRate(int difficulty, ChapterPtr chapter, int& total, int& current) const -> float { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::ChapterQuestClearNodeRate(int difficulty, ChapterPtr chapter, int& total, int& current) const -> float { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::AddLeagueToCompList(int difficulty, ChapterPtr chapter) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::IsLeagueComplete(int difficulty, ChapterPtr chapter) const -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::IsLeagueCompleteAllDifficulties(ChapterPtr chapter) const -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::AddUnlockedLeague(int difficulty, ChapterPtr chapter) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::AddUnlockedChapter(int difficulty, std::string_view chapterId) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::AddQuestToCompList(int difficulty, QuestPtr quest, int stars) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::AddQuestToCompList(int difficulty, std::string_view questId, int stars) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::AddLeagueToNewList(int difficulty, ChapterPtr chapter, std::string_view key, int value) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::AddLeagueToNewList(int difficulty, std::string_view chapterId, std::string_view key, int value) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::AddQuestToNewList(int difficulty, QuestPtr quest, std::string_view key, int value) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::AddQuestToNewList(int difficulty, std::string_view questId) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::RemoveQuestFromNewList(int difficulty, QuestPtr quest, std::string_view key) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::RemoveLeagueFromNewList(int difficulty, ChapterPtr chapter, std::string_view key) -> void { NOT_BUILT(); }
// Here key comes first, before difficulty and chapter, while RemoveQuestFromNewList and
// RemoveLeagueFromNewList take it last. Mind this when a call is changed from one of them to
// another.
auto LKPVEProgressionData::ClearAllFlagInChapter(std::string_view key, int difficulty, ChapterPtr chapter) -> void { NOT_BUILT(); }
// questLine, id and key are three string views in a row, and no compiler notices when two of them
// change places. IsKeyExistInNewList and RemoveKeyInNewList take them in the same order, and the
// three have to agree, or a key set by one isn't found by the others.
auto LKPVEProgressionData::AddLeagueToNewListWithKey(int difficulty, std::string_view questLine, std::string_view id, std::string_view key, int value) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::IsKeyExistInNewList(int difficulty, std::string_view questLine, std::string_view id, std::string_view key) -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::RemoveKeyInNewList(int difficulty, std::string_view questLine, std::string_view id, std::string_view key) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::SetUnlockFeature(std::string_view type, std::string_view feature, std::string_view value) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::GetUnlockFeature(std::string_view type) const -> std::string { NOT_BUILT(); return {}; }
// The overloads differ only in the extra reference. The first string is the result, the second
// goes back through value, which the body leaves untouched. Pass a fresh string, so that old text
// isn't taken for an answer.
auto LKPVEProgressionData::GetUnlockFeature(std::string_view type, std::string& value) const -> std::string { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::RemoveUnlockFeature(std::string_view type, std::string_view feature) -> void { NOT_BUILT(); }
// With a type this gives back a bool; without one, the overload below returns nothing. Dropping
// the argument therefore changes which function runs, and the compiler only objects where the
// result is used.
auto LKPVEProgressionData::ClearAllUnlockFeatures(std::string_view type) -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::ClearAllUnlockFeatures() -> void { NOT_BUILT(); }
auto LKPVEProgressionData::ClearLimitedTimeChapterProgress() -> void { NOT_BUILT(); }
auto LKPVEProgressionData::Debug_ClearAllLimitedTimeLeagueProgress() -> void { NOT_BUILT(); }
auto LKPVEProgressionData::Debug_RemoveQuestFromCompList(int difficulty, QuestPtr quest) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::FindFurthestChapter(int difficulty) const -> Ptr<ChapterData> { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::FindLastQuest(int difficulty) const -> Ptr<QuestData> { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::HasNewTheRoadBook() const -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::HasNewLTEBook(std::string_view chapterId) const -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::DidViewLTTBook() -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::UserViewedLTTBook() -> void { NOT_BUILT(); }
auto LKPVEProgressionData::DidViewGautletBlitz(std::string_view groupId) -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::UserViewedGautletBlitz(const std::string& groupId, int64_t endTime) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::ParseBook(const std::string& bookId, const Value& book) -> void { NOT_BUILT(); }
auto LKPVEProgressionData::ParseDifficulty(const std::string& bookId, const std::string& difficulty, const Value& record, const Value& questLine) -> void { NOT_BUILT(); }
// bookId, difficulty and chapterId are all strings, so only their order tells them apart;
// ParseDifficulty and ParseQuest begin with the same two. The results differ in kind: a bool here,
// an int in ParseQuest, nothing in ParseDifficulty. An int from ParseQuest that is stored in a
// bool keeps only whether it was 0.
auto LKPVEProgressionData::ParseLeague(const std::string& bookId, const std::string& difficulty, const std::string& chapterId, const Value& record, const Value& chapters) -> bool { NOT_BUILT(); return {}; }
auto LKPVEProgressionData::ParseQuest(const std::string& bookId, const std::string& difficulty, const std::string& questId, bool isNew, const Value& record, const Value& chapter) -> int { NOT_BUILT(); return {}; }
auto LeagueTriggerRBE::SerializeDataToDict() const -> Value { NOT_BUILT(); return {}; }
auto LeagueTriggerRBE::UpdateDataFromCache(const Value& data) -> void { NOT_BUILT(); }
auto LeagueObjective::UpdateData(int progress, bool isClaimed) -> void { NOT_BUILT(); }
auto LeagueObjective::UpdateState() -> void { NOT_BUILT(); }
auto LeagueObjective::UpdateDataFromSever(const Value& data, bool isDataChange, std::string_view id, PlayerLeagueManager& manager) -> void { NOT_BUILT(); }
auto LeagueObjective::SerializeDataToDict() const -> Value { NOT_BUILT(); return {}; }
auto LeagueObjective::UpdateDataFromLocal(const Value& data) -> void { NOT_BUILT(); }
// The same static as in RankXpLevelData, here with a whole list in it. The caller gets a reference
// and no copy, and the const keeps it from adding to the shared list by way of that reference. A
// loop over it simply runs zero times.
auto PlayerLeague::ObjectiveList() -> const List<Ptr<LeagueObjective>>& { NOT_BUILT(); static std::remove_cvref_t<const List<Ptr<LeagueObjective>>&> none{}; return none; }
auto PlayerLeague::InitObjectiveList() -> void { NOT_BUILT(); }
auto PlayerLeague::UpdateLeagueLevel(int level, bool isDataChange) -> void { NOT_BUILT(); }
auto PlayerLeague::UpdateTriggerLTTProgress() -> void { NOT_BUILT(); }
auto PlayerLeague::UpdateDataFromServer(const Value& data, bool isDataChange) -> void { NOT_BUILT(); }
auto PlayerLeague::SerializeObjectiveToDict() -> Value { NOT_BUILT(); return {}; }
auto PlayerLeague::LoadObjectiveFromLocalCache(const Value& data) -> void { NOT_BUILT(); }
auto PlayerLeagueManager::CurrentLeagueLevel() const -> int { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::LaurelRewardManager() -> const Ptr<PlayerLaurelRewardEventManager>& { NOT_BUILT(); static std::remove_cvref_t<const Ptr<PlayerLaurelRewardEventManager>&> none{}; return none; }
auto PlayerLeagueManager::GetLeagueData(bool isForce) -> void { NOT_BUILT(); }
auto PlayerLeagueManager::ForceUpdateData() -> void { NOT_BUILT(); }
auto PlayerLeagueManager::UpdateLeagueData(const Value& data, bool isDataChange) -> void { NOT_BUILT(); }
auto PlayerLeagueManager::UpdateDailyMission(const Value& data) -> void { NOT_BUILT(); }
auto PlayerLeagueManager::LocalLastUpdatedTime() -> int { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::ResetLocalCache() -> void { NOT_BUILT(); }
auto PlayerLeagueManager::SaveDataToLocalCache() -> void { NOT_BUILT(); }
auto PlayerLeagueManager::CheckBadgeLeagueObjective() -> void { NOT_BUILT(); }
auto PlayerLeagueManager::ShowObjectiveToast() -> void { NOT_BUILT(); }
auto PlayerLeagueManager::OnObjectiveClaimFailed() -> void { NOT_BUILT(); }
auto PlayerLeagueManager::IsFeatureUnlocked(FeatureGating feature) const -> bool { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::GetFeatureUnlockLevel(FeatureGating feature) -> int { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::GetUnlockedFeaturesByLeague(int level) -> List<FeatureGating> { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::GetUnlockedTheRoadsByLeague(int level) -> List<Ptr<ChapterData>> { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::GetUnlockedLTTsByLeague(int level) -> List<Ptr<ChapterData>> { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::GetIconODLByFeature(FeatureGating feature) -> std::string { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::GetLOCStringByFeature(FeatureGating feature) -> std::string { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::CanAccessEventMenu() const -> bool { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::LoadDataFromCache() -> bool { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::GenerateDictionaryFromData() -> Value { NOT_BUILT(); return {}; }
auto PlayerLeagueManager::UpdateTriggerLTT() -> void { NOT_BUILT(); }
auto PlayerLeagueManager::PopulateGachaEventLeagueLevel() -> void { NOT_BUILT(); }
auto StackCountManager::GetIndex(StackCountType type) -> int { NOT_BUILT(); return {}; }
auto StackCountManager::Get(StackCountType types) const -> int { NOT_BUILT(); return {}; }
auto StackCountManager::Set(StackCountType type, int count) -> void { NOT_BUILT(); }
auto StackCountManager::Increment(StackCountType type, int delta) -> void { NOT_BUILT(); }
auto StackCountManager::DispatchChangedEvent(StackCountType type) -> void { NOT_BUILT(); }
// The callback comes by value, so the function gets one of its own that can be stored after the
// call. Whatever the callback captured by reference still has to live as long as it stays
// subscribed. UnsubscribeFromChanged needs it only for the length of the call and takes a const
// reference.
auto StackCountManager::SubscribeToChanged(StackCountType types, Callback<int> callback) -> void { NOT_BUILT(); }
auto StackCountManager::UnsubscribeFromChanged(StackCountType types, const Callback<int>& callback) -> void { NOT_BUILT(); }
auto StaminaManager::SecondsUntilFull(StaminaType type) const -> uint32_t { NOT_BUILT(); return {}; }
// amount is unsigned, so a negative number can't arrive as one: -1 turns into 4294967295. Taking
// an amount from a smaller stock wraps in the same way, 3 - 5 giving 4294967294. Compare first,
// then subtract.
auto StaminaManager::ConsumeStamina(StaminaType type, uint32_t amount) -> void { NOT_BUILT(); }
auto StaminaManager::RestoreFixedStamina(StaminaType type, uint32_t amount) -> void { NOT_BUILT(); }
auto StaminaManager::AddExtraStamina(StaminaType type, uint32_t amount) -> void { NOT_BUILT(); }
auto StaminaManager::RefillStamina() -> void { NOT_BUILT(); }
auto UserSuspensionManager::BlockOnlyIfPermaBanned() -> bool { NOT_BUILT(); return {}; }
auto UserSuspensionManager::BlockChatAccessIfRequested() -> bool { NOT_BUILT(); return {}; }
auto UserSuspensionManager::BlockTournamentAccessIfRequested() -> bool { NOT_BUILT(); return {}; }
auto UserSuspensionManager::PlayerBannedFromChat() const -> bool { NOT_BUILT(); return {}; }
auto UserSuspensionManager::PlayerBannedFromTournaments() const -> bool { NOT_BUILT(); return {}; }
auto UserSuspensionManager::BanTitle() const -> std::string { NOT_BUILT(); return {}; }
auto UserSuspensionManager::BanBody() const -> std::string { NOT_BUILT(); return {}; }
auto UserSuspensionManager::BanTypeVerbose() const -> std::string { NOT_BUILT(); return {}; }
auto UserSuspensionManager::ComputeBanTypeVerbose(BanType type) -> std::string { NOT_BUILT(); return {}; }
auto UserSuspensionManager::ComputeBanTitle(BanStatus status, BanType type) -> std::string { NOT_BUILT(); return {}; }
auto UserSuspensionManager::ComputeBanBody(BanStatus status, BanType type, const DateTime& end, const std::string& reason) -> std::string { NOT_BUILT(); return {}; }
auto UserSuspensionManager::AddEventTriggerForUrl(const Ref<Text>& text) -> void { NOT_BUILT(); }
auto UserSuspensionManager::ClickExternalUrl() -> void { NOT_BUILT(); }
auto UserSuspensionManager::ClearEventTrigger() -> void { NOT_BUILT(); }
auto UserSuspensionManager::CloseApp() -> void { NOT_BUILT(); }
auto UserSuspensionManager::OnFrame() -> void { NOT_BUILT(); }
// An initializer_list doesn't own its elements. With a list written in braces at the call, they
// live only until that full expression ends. Go through types during the call and never keep it in
// a field.
auto UserSuspensionManager::IsBannedNow(std::initializer_list<BanType> types) const -> bool { NOT_BUILT(); return {}; }
auto UserSuspensionManager::ShowBanPopup(Callback<> onButton) -> void { NOT_BUILT(); }
auto LKTournamentData::LoadFromDict(const Value& section) -> void { NOT_BUILT(); }
auto PlayerSaveData::LoadFromDict(const Value& document) -> void { NOT_BUILT(); }
auto PlayerInfoScript::InitSaveData() -> void { NOT_BUILT(); }
auto PlayerInfoScript::LoadPlayerName() -> std::string { NOT_BUILT(); return {}; }
auto PlayerInfoScript::GenerateNewPlayerName() -> void { NOT_BUILT(); }
auto PlayerInfoScript::SavePlayerName() -> void { NOT_BUILT(); }
auto PlayerInfoScript::ResetPlayerName() -> void { NOT_BUILT(); }
auto PlayerInfoScript::SaveAnalyticsRepopulate(bool repopulate) -> void { NOT_BUILT(); }
auto PlayerInfoScript::LoadAnalyticsRepopulate() -> bool { NOT_BUILT(); return {}; }
// Two values go back to the caller: one as the result and one through playerData, which is not
// const for that reason. gameData is const and is only the source. Don't pass the same object for
// both, or writing the second would change what is being read.
auto PlayerInfoScript::GetClientDataFromDict(const Value& gameData, Value& playerData) -> Value { NOT_BUILT(); return {}; }
auto PlayerInfoScript::GetAllianceDataFromDict(const Value& gameData) -> Value { NOT_BUILT(); return {}; }
auto PlayerInfoScript::Load(const Value& gameData) -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::Serialize(const Ptr<PlayerSaveData>& data) -> std::string { NOT_BUILT(); return {}; }
auto PlayerInfoScript::InitNewSaveFile(const Ptr<PlayerSaveData>& data) -> void { NOT_BUILT(); }
auto PlayerInfoScript::SaveLK(Callback<> onComplete) -> void { NOT_BUILT(); }
auto PlayerInfoScript::SaveLKForTutorialBlockComplete(Callback<> onComplete) -> void { NOT_BUILT(); }
auto PlayerInfoScript::IsReady() -> bool { NOT_BUILT(); return {}; }
// The Singleton:: in front is needed: a plain OnCreated() would find this very function and call
// itself without end. As this one stands in for the base's, the base's own work is done only
// because of this call, so keep it when something is added here.
auto PlayerInfoScript::OnCreated() -> void { Singleton::OnCreated(); }
auto PlayerInfoScript::OnFrame() -> void { NOT_BUILT(); }
// The counterpart of OnCreated, qualified for the same reason. What is added here belongs before
// the call, so that it is taken down in the reverse order of its making, while the base part is
// still in place.
auto PlayerInfoScript::OnDestroyed() -> void { Singleton::OnDestroyed(); }
auto PlayerInfoScript::OnAppPause(bool paused) -> void { NOT_BUILT(); }
auto PlayerInfoScript::OnAppQuit() -> void { NOT_BUILT(); }
auto PlayerInfoScript::HasTorvoQuest() const -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::HasActivatedTorvoQuest(std::string_view questId) const -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::SelectedTorvoQuestId() -> std::string { NOT_BUILT(); return {}; }
auto PlayerInfoScript::SetSelectedTorvoQuestId(const std::string& id) -> void { NOT_BUILT(); }
auto PlayerInfoScript::ActiveTorvoQuest() const -> Ptr<NewbieTorvoQuest_R33> { NOT_BUILT(); return {}; }
auto PlayerInfoScript::CurrentVisibleTorvoQuest() const -> Ptr<NewbieTorvoQuest_R33> { NOT_BUILT(); return {}; }
// All three flags are set anew from one status on every call, with nothing merged from before, so
// the last status wins and a flag can also go back to false. No one is told of the change; readers
// look at the fields when they need them.
void PlayerInfoScript::SetDataForNewbie(const Value& status)
{
    isNewBie = TFUtils::LoadBoolAsInt(status, "is_newbie");
    // OnAnswerLost looks at this flag before it starts AskForBalances, and only at the moment an
    // answer is lost. Say one status gives false and a later one true: an answer lost between them
    // starts nothing and isn't made up for afterwards. One lost after the second does start the
    // asking, if ICMultiplayer has an instance and no asking is under way.
    isDoneNewbieTutorial = TFUtils::LoadBoolAsInt(status, "is_done_newbie_tutorial");
    // The key and the field are named differently: "is_done_newbie_quest" ends up in
    // IsAllQuestDone. Searching the code for the one won't find the other, so look for both when
    // either is changed.
    IsAllQuestDone = TFUtils::LoadBoolAsInt(status, "is_done_newbie_quest");
}
auto PlayerInfoScript::DidShowTorvoIntro() -> void { NOT_BUILT(); }
auto PlayerInfoScript::GetAvailableWrestlers() const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto PlayerInfoScript::ShouldReplaceInvalidWrestlers(const List<Ptr<WrestlerItem>>& lineup) const -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::ReplaceInvalidWrestlers(const List<Ptr<WrestlerItem>>& lineup) const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto PlayerInfoScript::GetWrestlerMaxTalent(GenderType gender) const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto PlayerInfoScript::GetTournamentSSDefault(const Ptr<VersusTourneyItemData>& tourney) const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
auto PlayerInfoScript::CheckPlayerWreslerMeetGenderRequirement(GenderRequire rule) const -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::GetGenderBySlot(GenderRequire rule, int slot) -> GenderType { NOT_BUILT(); return {}; }
auto PlayerInfoScript::SaveOffensiveSSData(const std::string& tourneyId, const List<Ptr<WrestlerItem>>& lineup) -> void { NOT_BUILT(); }
auto PlayerInfoScript::IsWrestlerOnTournamentDefense(const Ptr<WrestlerItem>& wrestler) const -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::GetMyDefenseWrestlers(const InvasionSlotCoordinates& slot) const -> List<std::string> { NOT_BUILT(); return {}; }
auto PlayerInfoScript::SwitchGenderType() -> void { NOT_BUILT(); }
auto PlayerInfoScript::UpdateOpponentWrestler() -> void { NOT_BUILT(); }
auto PlayerInfoScript::SetBossMoveList(const List<Ptr<AbilityItem>>& moves) -> void { NOT_BUILT(); }
auto PlayerInfoScript::GetBundleBossMoves(Callback<const Ptr<Bundle>&> callback) -> int { NOT_BUILT(); return {}; }
auto PlayerInfoScript::ShouldCallRegenCurrency() const -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::ShouldShowBannedPopup() const -> bool { NOT_BUILT(); return {}; }
auto PlayerInfoScript::ReadProfile(const Value& gameData) -> void { NOT_BUILT(); }
auto PlayerInfoScript::DoSaveLK(Callback<> onComplete) -> void { NOT_BUILT(); }
auto PlayerInfoScript::SendDocument() -> void { NOT_BUILT(); }
auto PlayerInfoScript::EndSave() -> void { NOT_BUILT(); }
auto PlayerInfoScript::ChooseByGender(GenderRequire rule) const -> List<Ptr<WrestlerItem>> { NOT_BUILT(); return {}; }
// Without a co_await or co_return in its body this is an ordinary function that returns a default
// Routine, unlike AskForBalances, which is a coroutine. As soon as a co_await comes in, the plain
// return has to go, because a coroutine may not contain one. Keep action by value: a coroutine
// copies its parameters into its frame, so the action is still there after a pause, where a
// reference could point to something long gone.
auto PlayerInfoScript::RunLater(Callback<> action) -> Routine { NOT_BUILT(); return {}; }
