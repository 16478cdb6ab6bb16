#pragma once
// Spare: this game has no use for it, and changing it changes nothing here.
#include <map>
#include <vector>

namespace Vantor::Cubora {

// Something for each skin: tables by skin id, the boy's first and the girl's second.
template <class T>
class SkinDatas {
public:
    using Table = std::map<int, T>;

    explicit SkinDatas(size_t length) : _tables(length) {}
    explicit SkinDatas(std::vector<Table> tables) : _tables(std::move(tables)) {}

    Table& IndexGet(int key) { return _tables.at(static_cast<size_t>(key)); }
    Table& IndexGet(bool isGirl) { return IndexGet(isGirl ? 1 : 0); }
    auto begin() { return _tables.begin(); }
    auto end() { return _tables.end(); }

private:
    std::vector<Table> _tables;
};

}  // namespace Vantor::Cubora
