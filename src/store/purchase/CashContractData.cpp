#include "store/purchase/CashContractData.h"

#include "app/profile/LKCashContract.h"
#include "app/profile/LKCashContractOffers.h"
#include "app/profile/LKPlayerData.h"
#include "app/profile/PlayerInfoScript.h"
#include "core/TFUtils.h"
#include "engine/core/Text.h"
#include "gacha/GrabBagData.h"
#include "items/RewardEntry.h"
#include "net/Granted.h"
#include "net/ICMultiplayer.h"

TABLE(CashContractDataManager, "db_CashContract.json", TableFormat::OldJson)

static std::string Picture(const std::string& name) { return name.empty() ? "" : "UI/CashContract/" + name; }

// "ChampionBagToken,SoftCurrency:500,HardCurrency:10": the currency of a bag, then what comes with it.
static Ptr<CashContractData::Reward> ReadDrop(const std::string& text)
{
    const Ptr<CashContractData::Reward> drop = New<CashContractData::Reward>();
    const List<std::string> parts = Split(text, ',');
    const std::string currency = RewardEntry::GetRewardID(parts[0], ':');
    drop->BaseBagData = GrabBagDataManager::Instance().GetGrabBagDataByCurrency(currency);
    for (size_t i = 1; i < parts.size(); ++i)
        if (const Ptr<RewardEntry> bonus = New<RewardEntry>(parts[i]); bonus->ItemRewarded) drop->BonusItems.Add(bonus);
    return drop;
}

COLUMNS(CashContractData)
{
    COLUMN("ContractID", ID)
    COLUMN("ContractName", ContractName)
    COLUMN("Currency", Currency)
    COLUMN("DropIntervalInHours", DropIntervalInHours)
    HostIcon = Picture(record.Text("HostIcon"));
    LastBonusTexture = Picture(record.Text("LastBonusTexture"));
    DetailsBagImage = Picture(record.Text("DetailsBagImage"));
    SideBarAttractIcon = Picture(record.Text("SideBarAttractIcon"));
    COLUMN("DiscountText", DiscountText)
    COLUMN("SpeechTextDescription", SpeechTextDescription)
    COLUMN("SpeechTextDropComing", SpeechTextDropComing)
    COLUMN("SpeechTextFinal", SpeechTextFinal)
    COLUMN("TitleEveryDrop", TitleEveryDrop)
    COLUMN("DescriptionEveryDrop", DescriptionEveryDrop)
    COLUMN("TitleFirstDrop", TitleFirstDrop)
    COLUMN("DescriptionFirstDrop", DescriptionFirstDrop)
    COLUMN("TitleLastDrop", TitleLastDrop)
    COLUMN("DescriptionLastDrop", DescriptionLastDrop)
    COLUMN("DropReceivedText", DropReceivedText)
    COLUMN("TotalBagCountText", TotalBagCountText)
    List<std::string> drops;
    COLUMN("Rewards", drops)
    for (const std::string& drop : drops) RewardsSchedule.Add(ReadDrop(drop));
}

Ptr<CashContractData> CashContractDataManager::FindByCurrency(std::string_view currency)
{
    return Find([&](const CashContractData& row) { return !row.Currency.empty() && row.Currency == currency; });
}

// ---- The server's news of the player's contract

using Type = ICMPMessageType;

// {"contract", "start", "claims", "time", "active"}. False for one that the table lacks.
static bool UpdateContract(const Value& record)
{
    const std::string id = record.IsMap() ? TFUtils::LoadString(record, "contract", "") : "";
    const Ptr<CashContractData> row = CashContractDataManager::Instance().GetData(id);
    if (id.empty() || !row) return false;
    Ptr<LKCashContract>& contract = PlayerInfoScript::Player().CashContract;
    if (!contract || contract->CashContractID != id) contract = New<LKCashContract>(row);
    contract->ContractStartTime = TFUtils::LoadUint(record, "start", 0);
    contract->LastTimeClaimed = TFUtils::LoadUint(record, "time", 0);
    contract->BagCountAlreadyClaimed = std::max(0, TFUtils::LoadInt(record, "claims", 0));
    contract->isActive = TFUtils::LoadBool(record, "active", false);
    return true;
}

static void ReadOffers(MessageCursor data)
{
    if (data.MoveNext() && data.Current().IsMap()) PlayerInfoScript::Player().ValidCashContractOffers->SyncData(data.Current());
}

// The first contract that the table knows is the player's; none of them means that he has none.
static void ProcessContracts(MessageCursor data)
{
    const List<Value> contracts =
        data.Current().IsList() ? List<Value>(data.Current().List().begin(), data.Current().List().end()) : List<Value>();
    if (!contracts.Any(&UpdateContract)) PlayerInfoScript::Player().CashContract = nullptr;
    ReadOffers(data);
}

static void ProcessStartCashContract(MessageCursor data)
{
    UpdateContract(data.Current());
    PlayerInfoScript::Player().ValidCashContractOffers->ClearOffers();
}

static void ProcessExpediteCashContractTime(MessageCursor data)
{
    UpdateContract(data.Current());
    ReadOffers(data);
}

static const bool s_added = ICMultiplayer::AddFeature([](ICMultiplayer& hub) {
    for (const Type list : {Type::GET_PLAYER_CASH_CONTRACT_INFO, Type::DELETE_CASH_CONTRACTS, Type::FINISH_CASH_CONTRACTS})
        hub.On(list, Granted(ProcessContracts));
    hub.On(Type::START_CASH_CONTRACT, Granted(ProcessStartCashContract));
    hub.On(Type::EXPEDITE_CASH_CONTRACT_TIME, Granted(ProcessExpediteCashContractTime));
});
