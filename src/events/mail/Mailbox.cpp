#include "events/mail/Mailbox.h"

#include "events/mail/MailData.h"

Mailbox::~Mailbox() { ClearFetched(); }

void Mailbox::AddMail(const Ptr<MailData>& mail)
{
    mail->Mailbox = this;
    const bool isOldest = !List.empty() && mail->Date < List.front()->Date && mail->Date <= List.back()->Date;
    const int place = isOldest ? -1 : List.FindIndex([&](const Ptr<MailData>& other) { return other->Date <= mail->Date; });
    List.Insert(place < 0 ? List.size() : size_t(place), mail);
}

void Mailbox::RemoveMail(const Ptr<MailData>& mail)
{
    if (!List.Remove(mail)) return;
    if (!mail->IsRead) Unread = std::max(Unread - 1, 0);
    mail->Mailbox = nullptr;
}

void Mailbox::ReadMail(MailData& mail)
{
    if (!mail.IsRead) Unread = std::max(Unread - 1, 0);
    mail.IsRead = true;
}

Ptr<MailData> Mailbox::GetNeighbour(const MailData& mail, int step) const
{
    const int place = List.FindIndex([&](const Ptr<MailData>& other) { return other.get() == &mail; });
    return place < 0 ? nullptr : List[size_t((place + step + List.Count()) % List.Count())];
}

List<Ptr<MailData>> Mailbox::GetMails(const ::List<std::string>& ids) const
{
    ::List<Ptr<MailData>> found;
    for (const Ptr<MailData>& mail : List)
        if (ids.Contains(mail->Id)) found.Add(mail);
    return found;
}

void Mailbox::OverrideList(::List<Ptr<MailData>> mails)
{
    for (const Ptr<MailData>& mail : List) mail->Mailbox = nullptr;
    for (const Ptr<MailData>& mail : mails) mail->Mailbox = this;
    List = std::move(mails);
}

void Mailbox::ClearFetched()
{
    OverrideList({});
    FetchComplete = false;
    NewMailCount = 0;
}

Ptr<MailData> Mailbox::LastFetched() const
{
    Ptr<MailData> last;
    for (const Ptr<MailData>& mail : List) {
        if (!mail->IsFetched()) break;
        last = mail;
    }
    return last;
}

int Mailbox::CountUnread() const
{
    return int(std::ranges::count_if(List, [](const Ptr<MailData>& mail) { return !mail->IsRead; }));
}
