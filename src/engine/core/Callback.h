#pragma once
#include "engine/core/Ptr.h"
#include <cstring>

// The part of Function that does not depend on result and arguments, so that it is compiled once.
class UntypedFunction {
public:
    // What is called, without its owner. Copies of a function share it.
    struct Target {
        virtual ~Target();
        // What makes two targets equal: the bytes of a function's or member's pointer, or an address that stands for a lambda.
        template <class Pointer>
        void Identify(Pointer pointer)
        {
            static_assert(sizeof pointer <= sizeof identity);
            std::memcpy(identity, &pointer, sizeof pointer);
        }
        template <class Lambda>
        void IdentifyLambda()
        {
            static const char place = 0; // one for each lambda in the source
            Identify(&place);
        }
        unsigned char identity[16] = {};
    };
    template <class R, class... A>
    struct TypedTarget : Target {
        virtual R Run(void* owner, A... arguments) = 0;
    };

    UntypedFunction();
    UntypedFunction(Object* owner, Target* target); // takes the target over
    UntypedFunction(Shared* owner, Target* target);
    UntypedFunction(const UntypedFunction& other);
    UntypedFunction(UntypedFunction&& other) noexcept;
    UntypedFunction& operator=(UntypedFunction other) noexcept;
    ~UntypedFunction();

    explicit operator bool() const { return m_target.get() != nullptr; }
    bool OwnerAlive() const { return !m_link || m_link->alive; }                         // events and the message bus skip destroyed owners
    Object* Owner() const { return m_link && m_link->alive ? m_link->memory : nullptr; } // an engine object that is still alive
    bool Equals(const UntypedFunction& other) const;
    bool IsCopyOf(const UntypedFunction& other) const { return m_target.get() == other.m_target.get(); } // stricter than equal

    // R and A must be those that the function was made with.
    template <class R, class... A>
    R CallAs(A&&... arguments) const
    {
        if (!m_target || (m_link && !m_link->memory)) return R();
        const UntypedFunction held = *this; // the call may replace this very callback
        return static_cast<TypedTarget<R, A...>*>(held.m_target.get())->Run(m_owner, std::forward<A>(arguments)...);
    }

protected:
    void SetTarget(Target* target);

private:
    std::shared_ptr<Target> m_target;
    Link* m_link = nullptr;         // of an owner that is an engine object
    std::shared_ptr<Shared> m_held; // an owner that is plain data
    void* m_owner = nullptr;
};

// A call that was handed over: `Bind(this, &Class::Operation)`, a plain function, or a lambda without an owner.
// Equal means same owner and same operation; for a lambda, the same place in the source.
// It does nothing once the memory of its owner is gone, and then answers an empty R.
template <class R, class... A>
class Function : public UntypedFunction {
public:
    Function(std::nullptr_t = nullptr) {}
    // For Bind.
    template <class Root>
    Function(Root* owner, TypedTarget<R, A...>* target) : UntypedFunction(owner, target)
    {
    }
    template <class F>
        requires(!std::is_base_of_v<Function, F> && std::is_invocable_r_v<R, F&, A...>)
    Function(F function)
    {
        struct Plain : TypedTarget<R, A...> {
            F function;
            explicit Plain(F f) : function(std::move(f)) {}
            R Run(void*, A... arguments) override { return function(std::forward<A>(arguments)...); }
        };
        if constexpr (std::is_pointer_v<F>) {
            if (!function) return;
        }
        auto* target = new Plain(std::move(function));
        if constexpr (std::is_pointer_v<F>) target->Identify(target->function);
        else target->template IdentifyLambda<F>();
        SetTarget(target);
    }

    R operator()(A... arguments) const { return CallAs<R, A...>(std::forward<A>(arguments)...); }
    bool operator==(const Function& other) const { return Equals(other); }
    bool operator==(std::nullptr_t) const { return !*this; }
};

// What Bind answers: it becomes the Function that the receiver asks for.
template <class C, class F>
struct Bound {
    C* owner;
    F function;

    template <class R, class... A>
    operator Function<R, A...>() const
    {
        using Root = std::conditional_t<std::is_base_of_v<Object, C>, Object, Shared>;
        struct Call : UntypedFunction::TypedTarget<R, A...> {
            F function;
            explicit Call(F f) : function(std::move(f)) {}
            R Run(void* owner, A... arguments) override
            {
                C& self = static_cast<C&>(*static_cast<Root*>(owner));
                if constexpr (std::is_member_function_pointer_v<F>) return R((self.*function)(std::forward<A>(arguments)...));
                else return R(function(self, std::forward<A>(arguments)...));
            }
        };
        auto* call = new Call(function);
        if constexpr (std::is_member_function_pointer_v<F>) call->Identify(ToRoot<Root>(function));
        else call->template IdentifyLambda<F>();
        Root* root = const_cast<std::remove_const_t<C>*>(owner);
        return Function<R, A...>(root, call);
    }

private:
    // As a member of the root class, an operation has the same bytes whichever derived class has bound it.
    template <class Root, class R, class D, class... P>
    static auto ToRoot(R (D::*operation)(P...))
    {
        return static_cast<R (Root::*)(P...)>(static_cast<R (C::*)(P...)>(operation));
    }
    template <class Root, class R, class D, class... P>
    static auto ToRoot(R (D::*operation)(P...) const)
    {
        return static_cast<R (Root::*)(P...) const>(static_cast<R (C::*)(P...) const>(operation));
    }
};

// Binds a member function, or a lambda that takes the owner first: `Bind(this, [id](Shop& self) { self.Buy(id); })`.
// An engine object is held weakly, plain data (a Shared) is kept alive.
template <class C, class F>
Bound<C, F> Bind(C* owner, F function)
{
    return {owner, std::move(function)};
}
