// Links that lead to one mail.
#include "engine/core/Promise.h"
#include "events/mail/MailData.h"
#include "events/mail/MailManager.h"
#include "events/mail/MailRevealController.h"
#include "social/DeepLinkTarget.h"
#include "social/JumpSteps.h"
#include "ui/popups/Tell.h"

// Parts: its box and its id.
static Routine OpenNudge(DeepLink link)
{
    const Promise<bool> answered;
    const bool isAsked =
        MailManager::Instance()->FetchMailboxNowR37({link.Part(0)}, [answered](bool success, const Value&) { answered.Resolve(success); });
    if (isAsked && !co_await answered) co_return; // he has been told that nobody answers, and the letter stays unread
    co_await Jump::UntilCalm();
    const Ptr<MailData> mail = MailManager::Instance()->GetMail(link.Part(1));
    if (mail) MailRevealController::OpenFromToast(mail);
    else Tell("!!MAIL_GONE", "!!MAIL_GONE_WORDS");
}

static const DeepLinkTarget s_nudge("nudgeinbox", &OpenNudge);
