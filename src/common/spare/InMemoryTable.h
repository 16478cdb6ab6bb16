#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <algorithm>
#include <mutex>
#include <optional>
#include <stdexcept>
#include <unordered_map>
#include <unordered_set>
#include <vector>

#include "engine/core/Event.h"

// Collections that one party walks while another marks entries for removal or replacement. Save applies what is
// pending, at a moment that the owner chooses.
namespace Vantor::Helpers {

template <class Key, class Value>
class InMemoryTable {
public:
    explicit InMemoryTable(size_t initialSize = 0) { _table.reserve(initialSize); }

    // An existing key throws, unless it was marked deleted.
    void Add(const Key& key, Value value) {
        if (_deleted.erase(key)) {
            _updated[key] = value;
            _table[key] = std::move(value);
        } else if (!_table.emplace(key, std::move(value)).second) {
            throw std::invalid_argument("The key is in the table already");
        }
    }
    // At once.
    bool Remove(const Key& key) {
        _updated.erase(key);
        return _table.erase(key) > 0;
    }
    // With the next Save.
    void Delete(const Key& key) { _deleted.insert(key); }
    void Update(const Key& key, Value value) { _updated[key] = std::move(value); }
    void Save() {
        for (auto& [key, value] : _updated) _table[key] = std::move(value);
        for (const Key& key : _deleted) _table.erase(key);
        _updated.clear();
        _deleted.clear();
    }

    // As saved; null without it.
    const Value* TryGetValue(const Key& key) const { return Find(_table, key); }
    // With what is pending.
    const Value* TryGetClearValue(const Key& key) const {
        if (_deleted.contains(key)) return nullptr;
        const Value* updated = Find(_updated, key);
        return updated ? updated : Find(_table, key);
    }
    const std::unordered_map<Key, Value>& GetValues() const { return _table; }
    auto begin() const { return _table.begin(); }
    auto end() const { return _table.end(); }
    int RawCount() const { return static_cast<int>(_table.size()); }
    int GetClearCount() const {
        size_t count = _updated.size();
        for (const auto& [key, value] : _table) count += !_deleted.contains(key) && !_updated.contains(key);
        return static_cast<int>(count);
    }

private:
    static const Value* Find(const std::unordered_map<Key, Value>& table, const Key& key) {
        auto found = table.find(key);
        return found == table.end() ? nullptr : &found->second;
    }
    std::unordered_map<Key, Value> _table, _updated;
    std::unordered_set<Key> _deleted;
};

// The same for any thread. Values are handed out as copies.
template <class Key, class Value>
class ThreadSafeInMemoryTable {
public:
    explicit ThreadSafeInMemoryTable(size_t initialSize = 0) : _table(initialSize) {}

    void Add(const Key& key, Value value) { Locked()->Add(key, std::move(value)); }
    bool Remove(const Key& key) { return Locked()->Remove(key); }
    void Delete(const Key& key) { Locked()->Delete(key); }
    void Update(const Key& key, Value value) { Locked()->Update(key, std::move(value)); }
    void Save() { Locked()->Save(); }
    std::optional<Value> TryGetValue(const Key& key) const { return CopyOf(Locked()->TryGetValue(key)); }
    std::optional<Value> TryGetClearValue(const Key& key) const { return CopyOf(Locked()->TryGetClearValue(key)); }
    std::unordered_map<Key, Value> GetValues() const { return Locked()->GetValues(); }
    int RawCount() const { return Locked()->RawCount(); }
    int GetClearCount() const { return Locked()->GetClearCount(); }

private:
    using Table = InMemoryTable<Key, Value>;
    // Holds the lock to the end of the statement.
    struct Access {
        std::unique_lock<std::mutex> lock;
        Table& table;
        Table* operator->() const { return &table; }
    };
    std::optional<Value> CopyOf(const Value* value) const { return value ? std::optional(*value) : std::nullopt; }
    Access Locked() const { return {std::unique_lock(_lock), _table}; }
    mutable std::mutex _lock;
    mutable Table _table;
};

template <class Key>
class InMemoryHashSet {
public:
    // Raised for each key that Save takes in.
    Engine::Event<const Key&> AddedToMainCollection;

    void Add(const Key& key) {
        _deleted.erase(key);
        _added.insert(key);
    }
    // With the next Save; false for a key that isn't saved.
    bool Remove(const Key& key) {
        _added.erase(key);
        if (!_set.contains(key)) return false;
        _deleted.insert(key);
        return true;
    }
    // At once: not while the set is walked.
    bool RemoveUnsafe(const Key& key) {
        _added.erase(key);
        _deleted.erase(key);
        return _set.erase(key) > 0;
    }
    void Save() {
        for (const Key& key : std::exchange(_deleted, {})) _set.erase(key);
        for (const Key& key : std::exchange(_added, {})) {
            if (_set.insert(key).second) AddedToMainCollection.Raise(key);
        }
    }
    bool Contains(const Key& key) const { return _set.contains(key) && !_deleted.contains(key); }
    bool ContainsRaw(const Key& key) const { return _set.contains(key) || _added.contains(key); }
    int Count() const { return static_cast<int>(_set.size() + _added.size() - _deleted.size()); }
    int RawCount() const { return static_cast<int>(_set.size()); }
    void Clear() {
        _set.clear();
        _added.clear();
        _deleted.clear();
    }

    // Walks the saved keys, and passes over those that are marked deleted by the time it comes to them.
    class Iterator {
    public:
        using Place = typename std::unordered_set<Key>::const_iterator;
        Iterator(const InMemoryHashSet& owner, Place place) : _owner(&owner), _place(place) { SkipDeleted(); }
        const Key& operator*() const { return *_place; }
        Iterator& operator++() {
            ++_place;
            SkipDeleted();
            return *this;
        }
        bool operator==(const Iterator&) const = default;

    private:
        void SkipDeleted() {
            while (_place != _owner->_set.end() && _owner->_deleted.contains(*_place)) ++_place;
        }
        const InMemoryHashSet* _owner;
        Place _place;
    };
    Iterator begin() const { return {*this, _set.begin()}; }
    Iterator end() const { return {*this, _set.end()}; }

private:
    std::unordered_set<Key> _set, _added, _deleted;
};

// What the owner of such a set shows to others, by reference.
template <class Key>
using ReadOnlyInMemoryHashSet = const InMemoryHashSet<Key>;

template <class Value>
class InMemoryList {
public:
    explicit InMemoryList(size_t initialSize = 0) { _table.reserve(initialSize); }

    // At once.
    void Add(Value value) { _table.push_back(std::move(value)); }
    // The first that is equal, and all that is pending for it.
    bool Remove(const Value& value) {
        std::erase_if(_journal, [&](const Change& change) { return change.value == value; });
        return RemoveFirst(value);
    }
    // With the next Save, in their order. Update appends.
    void Delete(Value value) { _journal.push_back({true, std::move(value)}); }
    void Update(Value value) { _journal.push_back({false, std::move(value)}); }
    void Save() {
        for (Change& change : std::exchange(_journal, {})) {
            if (change.deletes) {
                RemoveFirst(change.value);
            } else {
                Add(std::move(change.value));
            }
        }
    }

    // As saved.
    Value& operator[](size_t index) { return _table.at(index); }
    const std::vector<Value>& GetValues() const { return _table; }
    auto begin() const { return _table.begin(); }
    auto end() const { return _table.end(); }
    int RawCount() const { return static_cast<int>(_table.size()); }

private:
    struct Change {
        bool deletes;
        Value value;
    };
    bool RemoveFirst(const Value& value) {
        const auto found = std::ranges::find(_table, value);
        if (found == _table.end()) return false;
        _table.erase(found);
        return true;
    }

    std::vector<Value> _table;
    std::vector<Change> _journal;
};

}  // namespace Vantor::Helpers
