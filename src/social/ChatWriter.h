#pragma once
#include "engine/core/Callback.h"
#include "social/ChatEntryInfo.h"

class ChatChannel;
class InputField;

// What a player types into a chat, and whether it may go out. Whoever is banned, rude, hasty or chatty hears of it.
//
//     m_writer = ChatWriter::For(chatInput, {.quota = ChatWriter::Quota::Common, .hasPause = true}, Bind(this, &MyChat::SendChat));
//     ...
//     m_writer->Submit(); // the button; the return key does the same
class ChatWriter : public Shared {
public:
    enum class Quota { None, Common, Invasion }; // of beginners, in an hour or so; the last has a count of its own
    struct Rules {
        Quota quota = Quota::None;
        bool hasPause = false;       // between two lines
        bool forgetsRefused = false; // the field is emptied whatever becomes of the text
        bool isForFaction = false;   // who has none says nothing
    };

    using Send = Callback<const std::string&>; // what passes, as others will read it

    // Once for each field.
    static Ptr<ChatWriter> For(const Ref<InputField>& field, const Rules& rules, Send send);
    ChatWriter(const Ref<InputField>& field, const Rules& rules, Send send) : m_field(field), m_rules(rules), m_send(std::move(send)) {}
    void Submit();

    // A line of the player's, written now.
    template <class Entry = ChatEntryInfo>
    static Ptr<Entry> MakeEntry(const std::string& text)
    {
        const auto entry = New<Entry>();
        entry->Message = text;
        Sign(*entry);
        return entry;
    }
    // Sends it and reports it. Nobody shows it yet: it comes back through the channel.
    static void Publish(ChatChannel& channel, const ChatEntryInfo& entry, const std::string& room, Callback<> lost = nullptr);
    // The same for what was typed: it stands in the field again when it doesn't get through.
    void Say(ChatChannel& channel, const ChatEntryInfo& entry, const std::string& room);
    static std::string GetRoom(const ChatChannel& channel); // as reports name it: without its "Chat"

private:
    static void Sign(ChatEntryInfo& entry);
    bool IsWithinQuota() const;
    void Count() const;
    void Tell(const std::string& why) const;
    void GiveBack(const std::string& text);

    Ref<InputField> m_field;
    Rules m_rules;
    Send m_send;
    double m_lastSent = 0; // since the program began
};
