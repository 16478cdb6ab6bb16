#pragma once
#include <cstring>
#include <stdexcept>
#include <string>
#include <string_view>
#include <tuple>
#include <vector>

// A function of this program, called in another run of the same program. What goes over is plain values, texts, and
// pairs or lists of them.
namespace RemoteCall {

template <class T>
struct Parcel {
    static_assert(std::is_trivially_copyable_v<T> && !std::is_pointer_v<T>, "plain values, texts, pairs and lists");
    static void Put(std::string& out, const T& value) {
        out.append(reinterpret_cast<const char*>(&value), sizeof value);
    }
    static T Take(std::string_view& in) {
        if (in.size() < sizeof(T)) throw std::out_of_range("The parcel ends early");
        T value;
        std::memcpy(&value, in.data(), sizeof value);
        in.remove_prefix(sizeof value);
        return value;
    }
};

template <class T>
struct Parcel<std::vector<T>> {
    static void Put(std::string& out, const std::vector<T>& list) {
        Parcel<size_t>::Put(out, list.size());
        for (const T& value : list) Parcel<T>::Put(out, value);
    }
    static std::vector<T> Take(std::string_view& in) {
        std::vector<T> list;
        for (size_t left = Parcel<size_t>::Take(in); left > 0; left--) list.push_back(Parcel<T>::Take(in));
        return list;
    }
};

template <>
struct Parcel<std::string> {
    static void Put(std::string& out, const std::string& text) {
        Parcel<size_t>::Put(out, text.size());
        out += text;
    }
    static std::string Take(std::string_view& in) {
        const size_t size = Parcel<size_t>::Take(in);
        const std::string text(in.substr(0, size));
        in.remove_prefix(text.size());
        return text;
    }
};

template <class A, class B>
struct Parcel<std::pair<A, B>> {
    static void Put(std::string& out, const std::pair<A, B>& pair) {
        Parcel<A>::Put(out, pair.first);
        Parcel<B>::Put(out, pair.second);
    }
    static std::pair<A, B> Take(std::string_view& in) {
        A first = Parcel<A>::Take(in);
        return {std::move(first), Parcel<B>::Take(in)};
    }
};

using Entrance = std::string (*)(std::string_view);

template <class Deed, class... Values>
std::string Perform([[maybe_unused]] std::string_view in) {
    std::tuple<Values...> values{Parcel<Values>::Take(in)...};
    std::string out;
    if constexpr (std::is_void_v<std::invoke_result_t<Deed, Values...>>)
        std::apply(Deed(), std::move(values));
    else
        Parcel<std::invoke_result_t<Deed, Values...>>::Put(out, std::apply(Deed(), std::move(values)));
    return out;
}

// The programs lie at different addresses, but each function as far from this one.
inline std::string Origin(std::string_view) {
    return {};
}

// `Deed` is a function object without state, such as a lambda that captures nothing.
template <class Deed, class... Values>
std::string Pack(const Values&... values) {
    static_assert(std::is_empty_v<Deed>, "it captures nothing: hand it the values");
    std::string call;
    Parcel<ptrdiff_t>::Put(call, reinterpret_cast<char*>(&Perform<Deed, Values...>) - reinterpret_cast<char*>(&Origin));
    (Parcel<Values>::Put(call, values), ...);
    return call;
}

// Returns what the function returned, packed.
inline std::string Answer(std::string_view call) {
    const ptrdiff_t distance = Parcel<ptrdiff_t>::Take(call);
    return reinterpret_cast<Entrance>(reinterpret_cast<char*>(&Origin) + distance)(call);
}

}  // namespace RemoteCall
