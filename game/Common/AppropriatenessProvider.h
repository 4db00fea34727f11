#pragma once
#include <functional>
#include <utility>

/// A filter: tells which items may be chosen. Pass it as `std::ref(provider)` to searches that take a function.
template <class T> class IAppropriatenessProvider {
public:
    virtual ~IAppropriatenessProvider() = default;
    virtual bool IsAppropriate(const T& obj) const = 0;
    bool operator()(const T& obj) const { return IsAppropriate(obj); }
};

/// A filter that calls a function.
template <class T> class AppropriatenessProvider final : public IAppropriatenessProvider<T> {
public:
    explicit AppropriatenessProvider(std::function<bool(const T&)> provider) : provider(std::move(provider)) {}
    bool IsAppropriate(const T& obj) const override { return provider(obj); }

private:
    std::function<bool(const T&)> provider;
};
