#pragma once
#include "data/ForgivingDataManager.h"
#include "engine/core/Enum.h"

class GrabBagData;
class RewardEntry;

ENUM(ContractDetailPanelMode, Buy = 0, ShowActiveContract)

// A contract that brings a bag every so many hours. It is bought as a token, which the server turns into the running contract.
class CashContractData {
public:
    struct Reward {
        Ptr<GrabBagData> BaseBagData; // none when no bag has the currency that names it
        List<Ptr<RewardEntry>> BonusItems;
    };
    void Populate(const Record& record);
    int NumDrops() const { return RewardsSchedule.Count(); }
    bool IsReduced() const { return !DiscountText.empty() && DiscountText != "0%"; }

    std::string ID, ContractName, Currency; // of its token
    float DropIntervalInHours = 0;
    List<Ptr<Reward>> RewardsSchedule; // in order
    std::string HostIcon, LastBonusTexture, DetailsBagImage, SideBarAttractIcon;
    std::string DiscountText; // shown as it is
    // Text keys: what the host says, and the three kinds of bags.
    std::string SpeechTextDescription, SpeechTextDropComing, SpeechTextFinal;
    std::string TitleEveryDrop, DescriptionEveryDrop, TitleFirstDrop, DescriptionFirstDrop, TitleLastDrop, DescriptionLastDrop;
    std::string DropReceivedText, TotalBagCountText;
};

class CashContractDataManager : public ForgivingDataManager<CashContractData> {
    TABLE_MANAGER(CashContractDataManager)
public:
    Ptr<CashContractData> FindByCurrency(std::string_view currency);
};
