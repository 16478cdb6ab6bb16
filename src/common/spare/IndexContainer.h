#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <tuple>
#include <utility>
#include <vector>

namespace Vantor::Helpers {

// Holds values that are found by a kind of key.
template <class T, class Index>
class IIndexable {
public:
    virtual ~IIndexable() = default;
    virtual T IndexGet(const Index& key) const = 0;
    virtual void AppendPairs(std::vector<std::pair<Index, T>>& pairs) const = 0;
};

// Shows of an object nothing but its values, by each kind of key that it knows. The object must outlive it.
//
//     IndexContainer<Player*, int, std::string> players(roster);
//     players[7] == players[name];
template <class T, class Index, class... OtherIndexes>
class IndexContainer {
public:
    template <class Wrapped>
    explicit IndexContainer(const Wrapped& wrapped)
        : _wrapped(wrapped, static_cast<const IIndexable<T, OtherIndexes>&>(wrapped)...) {}

    template <class Key>
    T operator[](const Key& key) const {
        return By<Key>().IndexGet(key);
    }
    template <class Key = Index>
    std::vector<std::pair<Key, T>> WithKeyAs() const {
        std::vector<std::pair<Key, T>> pairs;
        By<Key>().AppendPairs(pairs);
        return pairs;
    }
    template <class Cast = T>
    std::vector<Cast> AllData() const {
        std::vector<Cast> values;
        for (const auto& [key, value] : WithKeyAs()) values.push_back(static_cast<Cast>(value));
        return values;
    }
    int Count() const { return static_cast<int>(WithKeyAs().size()); }

private:
    template <class Key>
    const IIndexable<T, Key>& By() const {
        return std::get<const IIndexable<T, Key>&>(_wrapped);
    }

    std::tuple<const IIndexable<T, Index>&, const IIndexable<T, OtherIndexes>&...> _wrapped;
};

}  // namespace Vantor::Helpers
