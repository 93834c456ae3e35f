#include "events/mail/MailRows.h"

#include "core/TFUtils.h"
#include "core/ZQXLocalization.h"
#include "engine/core/Json.h"
#include "events/mail/Mailbox.h"
#include "events/mail/MailData.h"
#include "net/LKNotification.h"

using Type = MailRewardHeaderRowData::HeaderType;
using Cells = List<Ptr<MailRewardTileCell>>;

std::string MailRewardHeaderRowData::GetPrefabName() const
{
    return headerType == HeaderType::OtherRewards ? "fe_mail_reward_other_header_r54" : "fe_mail_reward_br_header_r54";
}

int MailRewardHeaderRowData::selectedCount() const
{
    return int(std::ranges::count_if(cells, [](const Ptr<MailRewardTileCell>& cell) { return cell->Selected; }));
}

static Type TypeOf(const MailRewardTileCell& cell)
{
    const Ptr<LKNotificationGeneralReward>& notice = cell.notification;
    if (!cell.MailData->IsIn(Mailbox::BeltRuneFull) || !notice || !notice->rewards || notice->rewards->size() != 1)
        return Type::OtherRewards;
    const Value record = Json::Parse((*notice->rewards)[0]);
    const int type = record.IsMap() ? TFUtils::LoadInt(record, "Type", 0) : 0;
    return type == 1 ? Type::Belt : type == 2 ? Type::Rune : Type::OtherRewards;
}

static void AddSection(List<Ptr<ScrollerDataBase>>& rows, const Cells& all, Type type, const char* title)
{
    const auto header = New<MailRewardHeaderRowData>();
    header->title = ZQXLocalization::Get(title);
    header->headerType = type;
    for (const Ptr<MailRewardTileCell>& cell : all)
        if (cell->headerType == type) header->cells.Add(cell);
    if (header->cells.empty()) return;
    rows.Add(header);
    if (type == Type::OtherRewards) return rows.AddAll(header->cells);
    for (size_t i = 0; i < header->cells.size(); ++i) {
        if (i % MailRewardRowData::kCells == 0) {
            rows.Add(New<MailRewardRowData>());
            As<MailRewardRowData>(rows.back())->headerType = type;
        }
        As<MailRewardRowData>(rows.back())->cells.Add(header->cells[i]);
    }
}

List<Ptr<ScrollerDataBase>> ArrangeRewards(const Cells& cells)
{
    List<Ptr<ScrollerDataBase>> rows;
    if (!cells.Any([](const Ptr<MailRewardTileCell>& cell) { return cell->MailData->IsIn(Mailbox::BeltRuneFull); })) {
        rows.AddAll(cells);
        return rows;
    }
    for (const Ptr<MailRewardTileCell>& cell : cells) cell->headerType = TypeOf(*cell);
    AddSection(rows, cells, Type::Rune, "!!RUNE_INVENTORY_TITLE");
    AddSection(rows, cells, Type::Belt, "!!BELT_INVENTORY_TITLE");
    AddSection(rows, cells, Type::OtherRewards, "!!R54_MAIL_REWARD_OTHER_SEC");
    return rows;
}
