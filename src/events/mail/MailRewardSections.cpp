#include "events/mail/MailRewardSections.h"

#include "core/OptionalFields.h"
#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "engine/scene/Instantiate.h"
#include "engine/ui/MeshEffect.h"
#include "events/mail/Mailbox.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailRequests.h"
#include "events/mail/MailRewardController_R34.h"
#include "events/mail/MailRewardRewardItemTileScript.h"
#include "events/mail/MailRows.h"
#include "items/belts/BeltRarityData.h"
#include "items/belts/BeltRuneManager_R39.h"
#include "items/belts/plates/RuneRarityData.h"
#include "items/belts/plates/SellRuneConfirmPopup_R39.h"
#include "net/LKNotification.h"
#include "net/RequestBuilder.h"
#include "ui/popups/ToastController.h"
#include "ui/TemplateParts.h"
#include "ui/text/ZQXText.h"

using Type = MailRewardHeaderRowData::HeaderType;
using Cells = List<Ptr<MailRewardTileCell>>;

DESCRIBE(MailRewardHeader_R54)
{
    TEMPLATE("Prefabs/fe_mail_reward_br_header_r54");
    FIELDS(title)
    OPTIONAL_FIELDS(selectAllBtn, sellAllBtn, sellBtnEffect, selectAllTxt, invenStatusTxt)
    BUTTONS(OnSelectAllClicked, OnSellAllClicked)
}
DESCRIBE(MailRewardCell_R54)
{
    TEMPLATE("Prefabs/Mail/Cell");
    FIELDS(itemTemplate, itemParent)
    BUTTONS(OnClicked, OnCheckMarkClicked)
}
DESCRIBE(MailRewardRow_R54)
{
    TEMPLATE("Prefabs/fe_mail_reward_row_r54");
    FIELDS(slots, cellPrefab)
}

// ---- Headings

void MailRewardHeader_R54::Populate(const Ptr<MailRewardHeaderRowData>& row, const Ref<MailRewardController_R34>& owner)
{
    data = row;
    controller = owner;
    Write(title, row->title);
    UpdateButtonStatus();
    UpdateInventoryStatus();
}

bool MailRewardHeader_R54::IsBeltRuneSection() const { return data && data->headerType != Type::OtherRewards; }

void MailRewardHeader_R54::UpdateButtonStatus()
{
    if (!IsBeltRuneSection()) return;
    const int chosen = data->selectedCount();
    Write(selectAllTxt, chosen > 0 ? ZQXLocalization::Fill("!!R54_SELECTED_COUNT", chosen) : ZQXLocalization::Get("!!R54_SELECT_ALL"));
    if (sellBtnEffect) sellBtnEffect->SetComponentEnabled(chosen <= 0);
}

void MailRewardHeader_R54::UpdateInventoryStatus()
{
    if (!IsBeltRuneSection()) return;
    const BeltRuneManager_R39& holdings = *BeltRuneManager_R39::GetBeltRuneManager();
    const bool isBelt = data->headerType == Type::Belt;
    const int owned = isBelt ? holdings.allBelts.Count() : holdings.buffRuneDict.Count();
    const int room = isBelt ? holdings.beltInventorySlot() : holdings.runeInventorySlot();
    Write(invenStatusTxt, ZQXLocalization::Fill(isBelt ? "!!R54_MAIL_REWARD_BELT_INVEN" : "!!R54_MAIL_REWARD_RUNE_INVEN",
                              owned < room ? "@mint" : "@short", owned, room));
}

void MailRewardHeader_R54::OnSelectAllClicked()
{
    if (!data) return;
    const int chosen = data->selectedCount();
    data->isSelectedAll = chosen == 0 || (chosen < data->cells.Count() && !data->isSelectedAll);
    for (const Ptr<MailRewardTileCell>& cell : data->cells) cell->Selected = data->isSelectedAll;
    controller->OnSectionSelected(data->headerType);
}

// ---- Selling

static bool IsForSale(const MailRewardTileCell& cell) { return cell.Selected && cell.MailData->IsClaimable(); }

static Value RecordOf(const MailRewardTileCell& cell)
{
    const auto& notice = cell.notification;
    return notice && notice->rewards && !notice->rewards->empty() ? Json::Parse(notice->rewards->front()) : Value();
}

int MailRewardHeader_R54::GetBeltSellingPrice(const Value& belt)
{
    const Ptr<BeltRarityData> row = BeltRarityDataManager_R39::Instance().GetData(TFUtils::LoadString(belt, "Rarity", ""));
    return row ? row->SellingPrice : 0;
}

int MailRewardHeader_R54::GetRuneSellingPrice(const Value& rune)
{
    const std::optional<RuneRarity> rarity = Parse<RuneRarity>(TFUtils::LoadString(rune, "Rarity", "Common"));
    const Ptr<RuneRarityData> row = rarity ? RuneRarityDataManager_R39::Instance().GetDataByRarity(*rarity) : nullptr;
    return row ? row->GetSellingPrice(TFUtils::LoadInt(rune, "Star", 1)) : 0;
}

void MailRewardHeader_R54::OnSellAllClicked()
{
    if (!IsBeltRuneSection()) return;
    const bool isBelt = data->headerType == Type::Belt;
    int64_t total = 0;
    for (const Ptr<MailRewardTileCell>& cell : data->cells) {
        const Value record = IsForSale(*cell) ? RecordOf(*cell) : Value();
        if (record.IsMap()) total += isBelt ? GetBeltSellingPrice(record) : GetRuneSellingPrice(record);
    }
    if (total < 1) return;
    SellRuneConfirmPopup_R39::ShowConfirmPopup(isBelt ? "!!R39_DUST_BELT_CONFIRM_POPUP_TITLE" : "!!R39_DUST_RUNE_CONFIRM_POPUP_TITLE",
        isBelt ? "!!R39_DUST_BELT_CONFIRM_POPUP_DESC" : "!!R39_DUST_RUNE_CONFIRM_POPUP_DESC", isBelt ? "StrapCurrency" : "BuffRuneCurrency",
        total, Bind(this, &MailRewardHeader_R54::OnConfirmSellAll));
}

void MailRewardHeader_R54::OnConfirmSellAll()
{
    List<std::string> ids;
    for (const Ptr<MailRewardTileCell>& cell : data->cells)
        if (IsForSale(*cell) && !ids.Contains(cell->MailData->Id)) ids.Add(cell->MailData->Id);
    if (ids.empty()) return;
    // The list may give this heading to another section meanwhile.
    const auto sold = [controller = controller, section = data, ids](bool success, const Value&) {
        if (!success) return;
        for (const std::string& id : ids) {
            const Ptr<MailData> mail = MailManager::Instance()->GetMail(id);
            if (!mail) continue;
            mail->Sold = mail->IsClaimed = true;
            MailManager::Instance()->DeleteMail(mail, /*shouldUpdateMailStackCount=*/true);
        }
        ToastController::ShowInformationalToast(
            ZQXLocalization::Get(section->headerType == Type::Belt ? "!!R481_SELL_STRAP_TOAST" : "!!R54_SELL_RUNE_TOAST"));
        if (controller) controller->Populate();
    };
    Multiplayer::ExecuteWithBlocking(Multiplayer::SellMailBeltRuneRewards(ids, sold));
}

// ---- Belts and plates

void MailRewardCell_R54::Populate(const Ref<MailRewardController_R34>& owner, const Ptr<MailRewardTileCell>& row)
{
    controller = owner;
    data = row;
    if (!itemScript) itemScript = Instantiate(itemTemplate, itemParent)->GetComponent<MailRewardRewardItemTileScript>();
    const auto& notice = row->notification;
    const bool hasReward = notice && notice->rewards && !notice->rewards->empty();
    Switch(itemScript, hasReward);
    if (hasReward) itemScript->Populate(notice->rewards->front(), row->MailData->IsIn(Mailbox::FactionReward));
    UpdateCheckMark();
    Switch(UnreadStackObject, !row->MailData->IsRead);
}

void MailRewardCell_R54::OnClicked()
{
    if (!data) return;
    Switch(UnreadStackObject, false);
    MailManager::Instance()->CurrentMailContext = data->MailData;
    if (!data->MailData->IsIn(Mailbox::VersusRewardBox)) MailManager::Instance()->OpenMail(data->MailData);
    itemScript->OnTap();
}

void MailRewardCell_R54::OnCheckMarkClicked()
{
    if (!data) return;
    data->Selected = !data->Selected;
    controller->OnSectionSelected(data->headerType);
}

void MailRewardCell_R54::UpdateCheckMark() { SetCheckMark(data && data->Selected); }

void MailRewardRow_R54::Populate(const Ref<MailRewardController_R34>& owner, const Ptr<MailRewardRowData>& row)
{
    data = row;
    for (size_t i = 0; i < slots.size(); ++i) {
        const bool isFilled = i < row->cells.size();
        const Ref<MailRewardCell_R54> cell = GetCell(i, isFilled);
        Switch(cell, isFilled);
        if (isFilled) cell->Populate(owner, row->cells[i]);
    }
}

Ref<MailRewardCell_R54> MailRewardRow_R54::GetCell(size_t slot, bool create)
{
    cells.resize(slots.size());
    if (!cells[slot] && create) cells[slot] = Instantiate(cellPrefab, slots[slot]);
    return cells[slot];
}

void MailRewardRow_R54::OnSelectAll()
{
    for (const Ref<MailRewardCell_R54>& cell : cells)
        if (cell) cell->UpdateCheckMark();
}
