#include "events/mail/MailData.h"

#include "core/TFUtils.h"
#include "events/mail/Mailbox.h"
#include "net/ICMultiplayer.h"
#include "net/LKNotification.h"

MailData MailData::Read(const Value& record)
{
    MailData mail;
    const auto text = [&](std::string_view key, std::string_view otherwise = "") { return TFUtils::LoadString(record, key, otherwise); };
    const auto flag = [&](std::string_view key) { return TFUtils::LoadBool(record, key, false); };
    mail.Id = text("mail_id");
    mail.SrcId = text("src_id");
    mail.Sender = text("src_name", mail.SrcId);
    mail.Portrait = text("portrait");
    mail.Subject = text("subject");
    mail.Body = text("body");
    mail.Date = TFUtils::LoadLong(record, "date", 0);
    mail.IsRead = flag("read");
    mail.IsFlagged = flag("flagged");
    mail.IsClaimed = flag("claimed");
    mail.Sold = flag("sold");
    if (const Value* custom = record.Find("custom_data"); custom && custom->IsMap()) mail.CustomData = *custom;
    mail.Image = mail.CustomText("image_url");
    mail.Deeplink = mail.CustomText("deeplink");
    mail.TextCTA = mail.CustomText("cta_text");
    if (const Value* place = record.Find("location"); place && place->IsList() && place->Count() > 2)
        mail.SetBookmark((*place)[0].To<int>(), (*place)[1].To<int>(), (*place)[2].To<int>());
    return mail;
}

bool MailData::HasReward() const
{
    const Value* rewards = HasCustomData() ? CustomData.Find("rewards") : nullptr;
    return rewards && (!rewards->IsList() || rewards->Count() > 0);
}
bool MailData::IsIn(std::string_view category) const { return Mailbox && Mailbox->Category == category; }
std::string MailData::CustomText(std::string_view key) const { return HasCustomData() ? TFUtils::LoadString(CustomData, key, "") : ""; }

void MailData::SetBookmark(int x, int y, int k)
{
    CoordX = x;
    CoordY = y;
    CoordK = k;
    HasBookmark = true;
}

Ptr<MailData> MailData::GetNext() const { return Mailbox ? Mailbox->GetNext(*this) : nullptr; }
Ptr<MailData> MailData::GetPrev() const { return Mailbox ? Mailbox->GetPrev(*this) : nullptr; }

// Without a kind it is a message like any other, which is nothing to warn of.
Ptr<LKNotification> MailData::Notice() const
{
    if (CustomText("notify_id").empty() || !Parse<LKNotification::NotifyType>(CustomText("notify_id"))) return nullptr;
    if (!CustomData.Contains("ts")) CustomData.Set("ts", Date);
    if (!CustomData.Contains("id")) CustomData.Set("id", Id);
    return ICMultiplayer::CreateNotification(CustomData);
}

Ptr<LKNotificationGeneralReward> MailData::Rewards() const { return As<LKNotificationGeneralReward>(Notice()); }
