// Links that lead to one mail.
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailRevealController.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "ui/popups/Tell.h"

// Parts: its box and its id.
static Routine OpenNudge(DeepLink link)
{
    MailManager::Instance()->FetchMailboxNowR37({link.Part(0)}, nullptr);
    co_await Jump::UntilCalm();
    const Ptr<MailData> mail = MailManager::Instance()->GetMail(link.Part(1));
    if (mail) MailRevealController::OpenFromToast(mail);
    else Tell("!!MAIL_GONE", "!!MAIL_GONE_WORDS");
}

static const DeepLinkTarget s_nudge("nudgeinbox", &OpenNudge);
