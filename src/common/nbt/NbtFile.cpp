/*
 * Turns bytes into a tree of tags and back. Load picks the decompression by the first byte and
 * hands the plain bytes to a Reader, whose Tag, List and Compound call each other down the tree.
 * The Writer takes the same path the other way, choosing an overload of Write by the C++ type held
 * in each tag. A change to the layout on one side needs its match on the other.
 */
#include "common/nbt/NbtFile.h"

#include "common/GZipHelper.h"
#include "shared/coding/ByteReader.h"
#include "shared/coding/ByteWriter.h"
#include "shared/util/Errors.h"
#include "world/persistence/SafeFile.h"

namespace Vantor::Cubora {

using namespace Orbweave;

namespace {

// A plain document begins with the type Compound, 10, so it can't be taken for either.
constexpr uint8_t GzipMark = 0x1F, ZlibMark = 0x78;

class Reader {
public:
    explicit Reader(std::span<const uint8_t> bytes) : _in(bytes) {}

    NbtFile Document() {
        if (Type() != NbtTagType::Compound) throw FormatError("A tag file begins with a compound");
        // Braces evaluate from left to right, so the name is read before the contents, as the
        // bytes lie.
        return {Text(), Compound(1)};
    }

private:
    NbtTagType Type() {
        const auto type = _in.Byte<NbtTagType>();
        if (type > NbtTagType::LongArray) throw FormatError("Unknown type of tag");
        return type;
    }

    std::string Text() { return _in.TextBytes(_in.Number<uint16_t>()); }

    template <class T>
    std::vector<T> Array() {
        std::vector<T> numbers(_in.Count(sizeof(T)));
        for (T& number : numbers) number = _in.Number<T>();
        return numbers;
    }

    NbtList List(int depth) {
        NbtList list(Type());
        // An empty list may have the type End, as the loop then never runs. With elements, Tag
        // throws on that type.
        for (int32_t left = _in.Count(1); left > 0; --left) list.Add(Tag(list.ElementType(), depth + 1));
        return list;
    }

    NbtCompound Compound(int depth) {
        NbtCompound compound;
        for (NbtTagType type = Type(); type != NbtTagType::End; type = Type()) {
            // The name is read in a statement of its own, because the order in which a call's
            // arguments are evaluated isn't fixed.
            std::string name = Text();
            compound.Add(std::move(name), Tag(type, depth + 1));
        }
        return compound;
    }

    NbtTag Tag(NbtTagType type, int depth) {
        // The root is at depth 1 and its entries at 2; a tag at 64 still passes, one at 65 throws.
        // This bounds the recursion.
        if (depth > NbtFile::MaxDepth) throw FormatError("The tags are nested too deeply");
        // Elements of lists count too, but neither the root nor the numbers inside arrays.
        if (++_tags > NbtFile::MaxTags) throw FormatError("Too many tags");
        // The C++ type of each returned value decides the type of the tag, so its width must match
        // the case.
        switch (type) {
            case NbtTagType::Byte: return _in.Byte();
            case NbtTagType::Short: return _in.Int16();
            case NbtTagType::Int: return _in.Int32();
            case NbtTagType::Long: return _in.Int64();
            // The bits are kept, not the number: 0x3F800000 becomes 1.0f.
            case NbtTagType::Float: return std::bit_cast<float>(_in.Int32());
            case NbtTagType::Double: return std::bit_cast<double>(_in.Int64());
            case NbtTagType::ByteArray: return _in.Block();
            case NbtTagType::String: return Text();
            case NbtTagType::List: return List(depth);
            case NbtTagType::Compound: return Compound(depth);
            case NbtTagType::IntArray: return Array<int32_t>();
            case NbtTagType::LongArray: return Array<int64_t>();
            case NbtTagType::End: break;
        }
        throw FormatError("A list with elements has no type");
    }

    ByteReader _in;
    int _tags = 0;
};

class Writer {
public:
    std::vector<uint8_t> Document(const NbtFile& file) {
        _out.Byte(NbtTagType::Compound);
        Write(file.RootName);
        Write(file.Root);
        return _out.Take();
    }

private:
    void Write(std::integral auto number) { _out.Number(number); }
    void Write(float number) { _out.Number(std::bit_cast<int32_t>(number)); }
    void Write(double number) { _out.Number(std::bit_cast<int64_t>(number)); }

    void Write(const std::string& text) {
        // The length takes two bytes, which the Reader takes as unsigned.
        if (text.size() > UINT16_MAX) throw ArgumentError("The text is too long for a tag");
        _out.Int16(text.size()).TextBytes(text);
    }

    template <class T>
    void Write(const std::vector<T>& numbers) {
        _out.Int32(numbers.size());
        for (T number : numbers) Write(number);
    }

    void Write(const NbtList& list) {
        _out.Byte(list.ElementType()).Int32(list.Count());
        for (const NbtTag& tag : list) WriteValue(tag);
    }

    // Each entry is type, name, value. A lone "D" holding the byte 3 gives 01 00 01 44 03, then 00
    // for the end.
    void Write(const NbtCompound& compound) {
        for (const auto& [name, tag] : compound) {
            _out.Byte(tag.Type());
            Write(name);
            WriteValue(tag);
        }
        _out.Byte(NbtTagType::End);
    }

    void WriteValue(const NbtTag& tag) {
        std::visit([this](const auto& value) { Write(value); }, tag.Value());
    }

    ByteWriter _out;
};

}  // namespace

NbtFile NbtFile::Load(std::span<const uint8_t> bytes) {
    if (bytes.size() > MaxBytes) throw FormatError("The tag file is too long");
    // Empty input counts as 0, which matches neither mark, and front() isn't called on it.
    const uint8_t first = bytes.empty() ? 0 : bytes.front();
    // The Reader gets only a view of the decompressed bytes, so Document must run in this same
    // statement, while they still live.
    if (first == GzipMark) return Reader(GZipHelper::Decompress(bytes, MaxBytes)).Document();
    if (first == ZlibMark) return Reader(GZipHelper::DecompressZlib(bytes, MaxBytes)).Document();
    return Reader(bytes).Document();
}

NbtFile NbtFile::LoadFromFile(const std::string& path) {
    return Load(SafeFile::Read(path, MaxBytes));
}

std::vector<uint8_t> NbtFile::Save() const {
    return Writer().Document(*this);
}

void NbtFile::SaveToFile(const std::string& path) const {
    SafeFile::Write(path, Save());
}

}  // namespace Vantor::Cubora
