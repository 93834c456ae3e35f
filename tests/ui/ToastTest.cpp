/*
 * Feeds toasts to the controller and checks which texts appear, in what order and for how long. A
 * test queues items through the static Show calls or through Progress, lets time pass, and reads
 * the result with Shown for a single moment or Watch for a stretch of time. The queue, the
 * blocking and the snoozing are shared by the toasts of a test, so the order of calls matters.
 * Taps and swipes are sent as real input where their effect on the toast is tested.
 */
#include "data/MiscParams.h"
#include "engine/input/EventSystem.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Image.h"
#include "engine/ui/RectTransform.h"
#include "engine/ui/Text.h"
#include "tests/ui/StackTest.h"
#include "tutorial/TutorialController.h"
#include "ui/popups/ToastController.h"
#include "ui/popups/ToastSwipeDetector.h"

#include <limits>

class ToastTest : public StackTest {
public:
    ToastTest()
    {
        SceneObject::Make("Tutorials").AddComponent<TutorialController>();
        Seconds(0.1);
    }
    // IsSnooze is static and outlives the controller. FactionsAreNotPushy leaves it on, which
    // would silence faction toasts in later tests.
    ~ToastTest() override { ToastController::IsSnooze = false; }
    ToastController& Toasts() { return *ToastController::Instance(); }
    // The label may keep its old text while it is off, so its text counts only while its object is
    // active.
    std::string Shown() { return Toasts().description->GetObject().IsActive() ? Toasts().description->GetText() : ""; }
    // The texts of what is shown in so many seconds.
    std::string Watch(double seconds)
    {
        // Looks ten times a second, so Watch(15) takes 150 looks. A text is noted when it differs
        // from the look before; an empty look resets last, so the same text after a pause is noted
        // again, but without a pause it counts once. What is already showing at the start is noted
        // too.
        std::string seen, last;
        for (int i = 0; i < int(seconds * 10); ++i, Seconds(0.1))
            if (Shown() != last && !(last = Shown()).empty()) seen += last + " ";
        return seen;
    }
    static Ptr<ToastController::QueueItem> Progress(const char* text, int current, int required)
    {
        using Item = ToastController::QueueItem;
        // The sub-progress follows from the numbers: 3 of 10 is Incomplete, 10 of 10 is Complete,
        // and so is anything beyond. The items share one rbeID unless a test changes it.
        return New<Item>(Item{.configName = "Progress",
            .simpleTextMessage = text,
            .playerCurrentProgress = current,
            .progressRequirement = required,
            .rbeID = "event",
            .progressToastType = R26_ProgressToastType::RBE,
            .subProgress = current < required ? R44_SubProgressType::Incomplete : R44_SubProgressType::Complete});
    }
};

TEST_F(ToastTest, OneAfterTheOther)
{
    ToastController::ShowInformationalToast("sold");
    Seconds(0.5);
    EXPECT_EQ(Shown(), "sold");
    ToastController::ShowInformationalToast("sold"); // the same again
    Toasts().Show(Progress("points", 3, 10));
    Toasts().Show(Progress("points", 10, 10)); // later news of the same
    ToastController::ShowInformationalToast("healed");
    ToastController::ShowActionableToast("mail", "larkspur://dat.Action.nudgeinbox");
    // The second "sold" is dropped as a repetition, the mail overtakes what was queued before it,
    // and the two "points" become one. The full bar below shows that the later one, 10 of 10, was
    // kept.
    EXPECT_EQ(Watch(15), "sold mail healed points ");
    EXPECT_EQ(Toasts().progressFillImage->GetFillAmount(), 1);
    EXPECT_FALSE(InputLock::IsLocked());
}

TEST_F(ToastTest, CountsUpToTheLargestNumber)
{
    // Counting up must reach the largest int exactly. A float can't hold 2,147,483,647 and would
    // round it to 2,147,483,648, which no longer fits an int.
    constexpr int kMost = std::numeric_limits<int>::max();
    const Ptr<ToastController::QueueItem> item = Progress("points", kMost, kMost);
    item->progressToastType = R26_ProgressToastType::LeagueObjective;
    Toasts().Show(item);
    Seconds(3);
    EXPECT_EQ(Toasts().progressText->GetText(), "2,147,483,647/2,147,483,647");
}

// However many have come: all are told, or left out at one press, but for what can be claimed.
TEST_F(ToastTest, ManyCanBeSkippedTogether)
{
    for (const bool skips : {false, true}) {
        ToastController::ShowInformationalToast("sold");
        for (const char* name : {"a", "b", "c", "d"}) {
            Ptr<ToastController::QueueItem> item = Progress(name, 3, 10);
            // Own IDs keep the four from counting as news of the same event, so they remain
            // separate in the queue.
            item->rbeID = name;
            Toasts().Show(item);
        }
        // This one is complete, so it has to survive the skipping; the others are plain news or
        // unfinished progress. The second pass uses the same controller, so the first must have
        // left nothing behind.
        Toasts().Show(Progress("done", 10, 10));
        Seconds(0.6);
        EXPECT_TRUE(Toasts().btnSkipAll->IsActive());
        if (skips) Press("SkipAll");
        EXPECT_EQ(Watch(30), skips ? "done " : "sold a b c d done ");
        // Asks for the button's own switch, because IsActive would also be false if only something
        // above it were off.
        EXPECT_FALSE(Toasts().btnSkipAll->IsActiveItself());
    }
}

TEST_F(ToastTest, TapsAndSwipesSendItAway)
{
    ToastController::ShowInformationalToast("one");
    Seconds(0.6);
    Press("Toast");
    Seconds(0.3);
    EXPECT_EQ(Shown(), "");
    Seconds(2);
    ToastController::ShowInformationalToast("two");
    Seconds(0.6);
    // The first move goes 50 to the side and 5 up, which leaves the toast standing. The second
    // goes 20 up and 5 to the side, which sends it away.
    for (bool up : {false, true}) {
        Input::TouchDown(0, {300, 400});
        Frames(2);
        Input::TouchUp(0, up ? Vector2{305, 420} : Vector2{350, 405});
        Frames(2);
        Seconds(0.3);
        EXPECT_EQ(Shown(), up ? "" : "two");
    }
}

// One tap sends the toast away and presses the tab that it covers.
TEST_F(ToastTest, LeavesTapsToWhatItCovers)
{
    SceneObject& canvas = SceneObject::MakeUI("Tabs");
    canvas.AddComponent<Canvas>();
    canvas.AddComponent<CanvasRayCaster>();
    SceneObject& tab = SceneObject::MakeUI("Tab", &canvas);
    // Large enough to lie beneath the toast wherever that stands, so one tap reaches both.
    tab.GetRectTransform().SetSize({4000, 4000});
    tab.AddComponent<Image>();
    int presses = 0;
    tab.AddComponent<Button>().clicked += [&] { ++presses; };
    ToastController::ShowInformationalToast("one");
    Seconds(0.6);
    Press("Toast");
    Seconds(0.3);
    EXPECT_EQ(Shown(), "");
    EXPECT_EQ(presses, 1);
}

// Unfinished progress of a faction comes one at a time, and no more once the player has waved one away.
TEST_F(ToastTest, FactionsAreNotPushy)
{
    for (int i = 0; i < 3; ++i) {
        Ptr<ToastController::QueueItem> item = Progress(std::to_string(i).c_str(), i, 10);
        item->isFactionToast = true;
        Toasts().Show(item);
    }
    Seconds(0.7);
    EXPECT_EQ(Shown(), "0");
    Toasts().OnClickToast();
    EXPECT_TRUE(ToastController::IsSnooze);
    Toasts().OnClickSkipAll();
    Seconds(0.3);
    // The two unfinished items still waiting must not follow in these six seconds.
    EXPECT_EQ(Watch(6), "");
}

TEST_F(ToastTest, HeldBackAndStopped)
{
    Toasts().block = true;
    ToastController::ShowInformationalToast("later");
    // Blocking holds the toast back without losing it: nothing shows for a second, then it appears
    // within half a second of the release.
    EXPECT_EQ(Watch(1), "");
    Toasts().block = false;
    EXPECT_EQ(Watch(0.5), "later ");
    Toasts().R25_HideMessage();
    Seconds(0.5);
    EXPECT_EQ(Shown(), "");
    ToastController::ShowInformationalToast("later"); // what was hidden for a lesson can be told again
    EXPECT_EQ(Watch(8), "later ");

    // An empty map gives no numbers, so progress and requirement are both 0. Dividing them would
    // give no valid fill, hence the full bar as a case of its own.
    Value nothing = ValueMap();
    ToastController::ShowProgressToast(R26_ProgressToastType::PVP, nothing); // needs 0: the bar is full
    Seconds(3);
    EXPECT_EQ(Toasts().progressFillImage->GetFillAmount(), 1);
}

TEST_F(ToastTest, AnEarlierSwipeDoesNotLeaveItStanding)
{
    Toasts();
    // Sets the mark of a manual closing before there is a toast. The next one must ignore it, show
    // normally and still leave when its time is up.
    ToastSwipeDetector::Instance()->ClosedManually = true;
    ToastController::ShowInformationalToast("one");
    EXPECT_EQ(Watch(8), "one ");
    EXPECT_EQ(Shown(), "");
}
