#pragma once
#include "engine/core/Ptr.h"
#include <cstring>

// A call that was handed over: `Bind(this, &Class::Operation)`, a plain function, or a lambda without an owner.
// Equal means same owner and same operation; for a lambda, the same place in the source.
// It does nothing once the memory of its owner is gone, and then answers an empty R.
template <class R, class... A> class Function {
public:
    struct Call {
        virtual ~Call() = default;
        virtual R Run(void* owner, A... arguments) = 0;
        unsigned char operation[16] = {}; // the member pointer as seen from the root class, or the lambda's place
    };

    Function(std::nullptr_t = nullptr) {}
    Function(Link* link, std::shared_ptr<Shared> held, void* owner, std::shared_ptr<Call> call)
        : m_link(Share(link)), m_held(std::move(held)), m_owner(owner), m_call(std::move(call))
    {
    }
    template <class F>
        requires(std::is_invocable_r_v<R, F&, A...> && !std::is_base_of_v<Function, std::remove_cvref_t<F>>)
    Function(F function)
    {
        struct Plain : Call {
            F function;
            explicit Plain(F f) : function(std::move(f)) {}
            R Run(void*, A... arguments) override { return function(std::forward<A>(arguments)...); }
        };
        if constexpr (std::is_pointer_v<F>) {
            if (!function) return;
        }
        m_call = std::make_shared<Plain>(std::move(function));
        if constexpr (std::is_pointer_v<F>) std::memcpy(m_call->operation, &static_cast<Plain&>(*m_call).function, sizeof(F));
        else MarkPlace<F>(m_call->operation);
    }
    Function(const Function& other)
        : m_link(Share(other.m_link)), m_held(other.m_held), m_owner(other.m_owner), m_call(other.m_call)
    {
    }
    Function(Function&& other) noexcept
        : m_link(std::exchange(other.m_link, nullptr)), m_held(std::move(other.m_held)), m_owner(other.m_owner), m_call(std::move(other.m_call))
    {
    }
    Function& operator=(Function other) noexcept
    {
        std::swap(m_link, other.m_link);
        std::swap(m_held, other.m_held);
        std::swap(m_owner, other.m_owner);
        std::swap(m_call, other.m_call);
        return *this;
    }
    ~Function() { Drop(m_link); }

    explicit operator bool() const { return m_call != nullptr; }
    bool OwnerAlive() const { return !m_link || m_link->alive; } // events and the message bus skip destroyed owners
    Object* Owner() const { return m_link && m_link->alive ? m_link->memory : nullptr; } // an engine object that is still alive
    bool IsCopyOf(const Function& other) const { return m_call == other.m_call; }        // stricter than equal
    R operator()(A... arguments) const
    {
        auto call = m_call; // the call may replace this very callback
        if (!call || (m_link && !m_link->memory)) return R();
        auto held = m_held;
        return call->Run(m_owner, std::forward<A>(arguments)...);
    }
    bool operator==(const Function& other) const
    {
        return m_owner == other.m_owner &&
               (m_call == other.m_call || (m_call && other.m_call && !std::memcmp(m_call->operation, other.m_call->operation, 16)));
    }
    bool operator==(std::nullptr_t) const { return !m_call; }

    template <class F> static void MarkPlace(unsigned char* operation)
    {
        static const char place = 0; // one for each lambda in the source
        const void* address = &place;
        std::memcpy(operation, &address, sizeof address);
    }

private:
    Link* m_link = nullptr;
    std::shared_ptr<Shared> m_held;
    void* m_owner = nullptr;
    std::shared_ptr<Call> m_call;
};

// What Bind answers: it becomes the Function that the receiver asks for.
template <class C, class F> struct Bound {
    C* owner;
    F function;

    template <class R, class... A> operator Function<R, A...>() const
    {
        using Root = std::conditional_t<std::is_base_of_v<Object, C>, Object, Shared>;
        struct Call : Function<R, A...>::Call {
            F function;
            explicit Call(F f) : function(std::move(f)) {}
            R Run(void* owner, A... arguments) override
            {
                C& self = static_cast<C&>(*static_cast<Root*>(owner));
                if constexpr (std::is_member_function_pointer_v<F>) return R((self.*function)(std::forward<A>(arguments)...));
                else return R(function(self, std::forward<A>(arguments)...));
            }
        };
        auto call = std::make_shared<Call>(function);
        if constexpr (std::is_member_function_pointer_v<F>) {
            auto root = ToRoot<Root>(function);
            static_assert(sizeof root == sizeof call->operation);
            std::memcpy(call->operation, &root, sizeof root);
        } else {
            Function<R, A...>::template MarkPlace<F>(call->operation);
        }
        Root* root = const_cast<std::remove_const_t<C>*>(owner);
        if constexpr (std::is_base_of_v<Object, C>) return {owner->GetLink(), nullptr, root, call};
        else return {nullptr, root->shared_from_this(), root, call};
    }

private:
    template <class Root, class R, class D, class... P> static auto ToRoot(R (D::*operation)(P...))
    {
        return static_cast<R (Root::*)(P...)>(static_cast<R (C::*)(P...)>(operation));
    }
    template <class Root, class R, class D, class... P> static auto ToRoot(R (D::*operation)(P...) const)
    {
        return static_cast<R (Root::*)(P...) const>(static_cast<R (C::*)(P...) const>(operation));
    }
};

// Binds a member function, or a lambda that takes the owner first: `Bind(this, [id](Shop& self) { self.Buy(id); })`.
// An engine object is held weakly, plain data (a Shared) is kept alive.
template <class C, class F> Bound<C, F> Bind(C* owner, F function) { return {owner, std::move(function)}; }
