#include "network/transport/GameDataRecord.h"

#include "frame/records/Constants.h"
#include "network/transport/KnownValue.h"
#include "network/transport/ObjectReader.h"
#include "network/transport/ObjectWriter.h"
#include "network/transport/RelayEvents.h"

namespace Vantor::Cubora {

namespace {

using Type = ObjectWriter::Type;
using Value = ObjectReader::Value;
using ObjectFormat::Kind;

constexpr int32_t MostPieces = 256;
constexpr int32_t MostCells =
    Constants::MaxFurnitureBoxSize * Constants::MaxFurnitureBoxSize * Constants::MaxFurnitureBoxSize;

const std::string FurnitureClass = "Vantor.Cubora.View.FurnitureInfo";
const std::string CellClass = "Vantor.Cubora.BlockData";
const std::string DifficultyClass = "Vantor.Orbweave.LevelDifficulty";
const std::string Position3Class = "Vantor.Orbweave.Vector3i";
const std::string Position2Class = "Vantor.Orbweave.Vector2i";

constexpr std::string_view CellBytes[] = {
    "ItemId", "StateData", "DecorId", "HeightWidth", "DirectionsFalling", "AdditionalData", "ExtraData", "ContentData"};

class GameDataWriter {
public:
    std::vector<uint8_t> Write(const GameDataEvent& event) {
        _writer.Object(ObjectWriter::RootId, "Vantor.Cubora.Network.Multiplayer.Relay.GameDataEvent",
                       {{"Data", ObjectWriter::Bytes},
                        {"FurnitureInfo", {Kind::Class, FurnitureClass + "[]"}},
                        {"FurnitureBlockData", {Kind::Class, CellClass + "[][]"}},
                        {"FurnitureIcons", {Kind::SystemClass, "System.Byte[][]"}},
                        {"Difficulty", {Kind::Class, DifficultyClass}}});
        const int32_t data = NewReference(), pieces = NewReference(), cells = NewReference(), icons = NewReference();
        _writer.Object(_writer.NewValueId(), DifficultyClass, {{"value__", ObjectWriter::Int32}});
        _writer.Value(event.Difficulty);

        _writer.ByteList(data, event.Data);
        const auto pieceIds = References(pieces, event.FurnitureInfo, {Kind::Class, FurnitureClass}, false,
                                         [](const auto& piece) { return piece.has_value(); });
        const auto isThere = [](const auto& list) { return !list.empty(); };
        const auto cellIds =
            References(cells, event.FurnitureBlockData, {Kind::Class, CellClass + "[]"}, true, isThere);
        const auto iconIds = References(icons, event.FurnitureIcons, ObjectWriter::Bytes, true, isThere);
        for (const auto& [id, piece] : pieceIds) Piece(id, **piece);
        for (const auto& [id, list] : cellIds) Cells(id, *list);
        for (const auto& [id, icon] : iconIds) _writer.ByteList(id, *icon);
        return _writer.Finish();
    }

private:
    int32_t NewReference() {
        const int32_t id = _writer.NewId();
        _writer.Reference(id);
        return id;
    }

    // A list of references to what is there, and nulls for the rest. Returns what has to follow.
    template <class T>
    std::vector<std::pair<int32_t, const T*>> References(int32_t id, const std::vector<T>& list, const Type& type,
                                                         bool ofLists, const auto& isThere) {
        _writer.List(id, list.size(), type, ofLists);
        std::vector<std::pair<int32_t, const T*>> following;
        size_t nulls = 0;
        for (const T& element : list) {
            if (!isThere(element)) {
                ++nulls;
                continue;
            }
            _writer.Nulls(std::exchange(nulls, 0));
            following.emplace_back(NewReference(), &element);
        }
        _writer.Nulls(nulls);
        return following;
    }

    // The first object of a class tells its members.
    void Object(int32_t id, const std::string& name, const std::vector<ObjectWriter::Member>& members) {
        const auto [first, isNew] = _first.try_emplace(name, id);
        if (isNew)
            _writer.Object(id, name, members);
        else
            _writer.ObjectLike(id, first->second);
    }

    void Piece(int32_t id, const FurnitureInfo& piece) {
        Object(id, FurnitureClass,
               {{"Id", ObjectWriter::Int32},
                {"Name", ObjectWriter::Text},
                {"BoxSize", ObjectWriter::Int32},
                {"Dimensions", {Kind::Class, Position3Class}},
                {"Offset", {Kind::Class, Position2Class}},
                {"Angle", ObjectWriter::Int32},
                {"Flip", ObjectWriter::Boolean},
                {"ShowInBackpack", ObjectWriter::Boolean},
                {"BackpackId", ObjectWriter::Int32}});
        _writer.Value(piece.Id);
        _writer.TextValue(piece.Name);
        _writer.Value(piece.BoxSize);
        Object(_writer.NewValueId(), Position3Class,
               {{"x", ObjectWriter::Int32}, {"y", ObjectWriter::Int32}, {"z", ObjectWriter::Int32}});
        for (int32_t each : {piece.Dimensions.x, piece.Dimensions.y, piece.Dimensions.z}) _writer.Value(each);
        Object(_writer.NewValueId(), Position2Class, {{"x", ObjectWriter::Int32}, {"z", ObjectWriter::Int32}});
        for (int32_t each : {piece.Offset.x, piece.Offset.z}) _writer.Value(each);
        _writer.Value(piece.Angle);
        _writer.Value(piece.Flip);
        _writer.Value(piece.ShowInBackpack);
        _writer.Value(piece.BackpackId);
    }

    void Cells(int32_t id, const std::vector<BlockData>& cells) {
        static const std::vector<ObjectWriter::Member> members = [] {
            std::vector<ObjectWriter::Member> bytes;
            for (std::string_view name : CellBytes) bytes.push_back({std::string(name), ObjectWriter::Byte});
            return bytes;
        }();
        _writer.List(id, cells.size(), {Kind::Class, CellClass});
        for (const BlockData& cell : cells) {
            Object(_writer.NewValueId(), CellClass, members);
            for (int i = 0; i < static_cast<int>(members.size()); ++i) _writer.Value(cell.ReadToNetwork(i));
        }
    }

    ObjectWriter _writer;
    std::unordered_map<std::string, int32_t> _first;
};

int32_t Int32(const Value& value) {
    return static_cast<int32_t>(value.Number());
}

BlockData ReadCell(const Value& value) {
    BlockData cell;
    value.Members([&](std::string_view name, const Value& byte) {
        const auto index = std::ranges::find(CellBytes, name) - std::begin(CellBytes);
        cell.WriteFromNetwork(static_cast<int>(index), static_cast<uint8_t>(byte.Number()));
    });
    return cell;
}

FurnitureInfo ReadPiece(const Value& value) {
    FurnitureInfo piece;
    value.Members([&](std::string_view name, const Value& member) {
        if (name == "Id") piece.Id = Int32(member);
        if (name == "Name" && !member.IsNull()) piece.Name = member.Text();
        if (name == "BoxSize") piece.BoxSize = Int32(member);
        if (name == "Dimensions") {
            member.Members([&](std::string_view axis, const Value& number) {
                if (axis == "x") piece.Dimensions.x = Int32(number);
                if (axis == "y") piece.Dimensions.y = Int32(number);
                if (axis == "z") piece.Dimensions.z = Int32(number);
            });
        }
        if (name == "Offset") {
            member.Members([&](std::string_view axis, const Value& number) {
                if (axis == "x") piece.Offset.x = Int32(number);
                if (axis == "z") piece.Offset.z = Int32(number);
            });
        }
        if (name == "Angle") piece.Angle = Int32(member);
        if (name == "Flip") piece.Flip = member.Number() != 0;
        if (name == "ShowInBackpack") piece.ShowInBackpack = member.Number() != 0;
        if (name == "BackpackId") piece.BackpackId = Int32(member);
    });
    return piece;
}

// Nulls become empty elements.
template <class T>
std::vector<T> ReadList(const Value& value, int32_t most, const auto& read) {
    std::vector<T> list;
    if (value.IsNull()) return list;
    value.Elements(most, [&](const Value& element) { list.push_back(element.IsNull() ? T() : T(read(element))); });
    return list;
}

}  // namespace

std::vector<uint8_t> WriteGameDataRecord(const GameDataEvent& event) {
    return GameDataWriter().Write(event);
}

void ReadGameDataRecord(std::span<const uint8_t> record, GameDataEvent& event) {
    size_t left = record.size();  // many entries may refer to one large list
    const auto bytes = [&left](const Value& value) {
        std::vector<uint8_t> picture = value.Bytes();
        if (picture.size() > left) throw FormatError("More pictures than bytes");
        left -= picture.size();
        return picture;
    };
    const auto cells = [](const Value& value) { return ReadList<BlockData>(value, MostCells, ReadCell); };
    ObjectReader(record).Root().Members([&](std::string_view name, const Value& value) {
        if (name == "Data" && !value.IsNull()) event.Data = value.Bytes();
        if (name == "FurnitureInfo")
            event.FurnitureInfo = ReadList<std::optional<FurnitureInfo>>(value, MostPieces, ReadPiece);
        if (name == "FurnitureBlockData")
            event.FurnitureBlockData = ReadList<std::vector<BlockData>>(value, MostPieces, cells);
        if (name == "FurnitureIcons") event.FurnitureIcons = ReadList<std::vector<uint8_t>>(value, MostPieces, bytes);
        if (name == "Difficulty") event.Difficulty = KnownValue<LevelDifficulty>(value.Number());
    });
    const size_t pieces = event.FurnitureInfo.size();
    if (event.FurnitureBlockData.size() != pieces || event.FurnitureIcons.size() != pieces)
        throw FormatError("The lists of furniture differ in length");
}

}  // namespace Vantor::Cubora
