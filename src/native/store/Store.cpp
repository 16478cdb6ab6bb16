/*
 * Keeps typed sections in one memory buffer and reads or writes that buffer as a file. OpenStore
 * starts an empty store or checks an existing one, the Code functions append at store_size,
 * DecodeData searches from the front, and CloseStore seals the bytes and may write them out. Two
 * slots in the caller's struct carry state from call to call: a mark that an append didn't fit,
 * which stops later appends and makes closing fail, and the start of an open run of values. A run
 * must be completed before another section is added or the store is closed, since its size is only
 * known then.
 */
#include <cerrno>
#include <cstdio>

#include "native/NativePlugin.h"
#include "native/packing/CheckNumber.h"

// A store is a header and sections one after the other, each with a head of its own. The caller's buffer holds it
// whole; the file is the same bytes.
namespace Vantor::NativePlugin {

namespace {

constexpr char Magic[5] = {'S', 'T', 'O', 'R', 1};
// The check number takes bytes 5 to 8, so the first section starts at byte 9.
constexpr int CheckAt = sizeof Magic, HeaderSize = CheckAt + 4;

enum Form : uint8_t { Plain, PackedCells, PackedBytes };

// Copied byte for byte into the store, so changing the fields or their order changes the file
// format. Sections start at any address, which is why heads are read and written through memcpy.
struct SectionHead {
    int32_t Type;
    int32_t Length;  // of what DecodeData gives
    int32_t Size;    // of the bytes that follow
    Form Content;
    uint8_t IsTaken;  // given out since the store was opened
};

// The entries of StoreXCfg::do_not_touch in use.
enum State { IsSpoiled, RunStart };

constexpr int CellBytes = ChunkCells * int(sizeof(BlockData));
// The old form of a cell is the first six bytes of a BlockData.
constexpr int OldCellSize = 6, OldCellBytes = ChunkCells * OldCellSize;
// Callers add this to the type when they ask for light.
constexpr int32_t LightBit = 0x08000000;
constexpr int CellSection = 100;

SectionHead HeadAt(const StoreXCfg& store, int at) {
    SectionHead head;
    std::memcpy(&head, store.store_ptr + at, sizeof head);
    return head;
}

void SetHead(StoreXCfg& store, int at, const SectionHead& head) {
    std::memcpy(store.store_ptr + at, &head, sizeof head);
}

// Calls visit(place, head) for each section until it answers true. False when the sections don't fill the store.
template <typename Visit>
bool VisitSections(const StoreXCfg& store, Visit visit) {
    int at = HeaderSize;
    // Ends when too little is left for a head; the comparison after the loop then tells an exact
    // end from stray bytes.
    while (store.store_size - at >= int(sizeof(SectionHead))) {
        SectionHead head = HeadAt(store, at);
        int data = at + int(sizeof head);
        // Compared with the room left rather than added to the position, so a huge Size can't
        // overflow.
        if (head.Size < 0 || head.Size > store.store_size - data) return false;
        if (visit(at, head)) return true;
        at = data + head.Size;
    }
    return at == store.store_size;
}

void ForgetWhatWasTaken(StoreXCfg& store) {
    VisitSections(store, [&](int at, SectionHead head) {
        head.IsTaken = 0;
        SetHead(store, at, head);
        return false;
    });
}

// Starts behind the header, because the check number can't cover itself.
uint32_t CheckNumberOf(const StoreXCfg& store) {
    return CheckNumber(store.store_ptr + HeaderSize, uint32_t(store.store_size - HeaderSize), 0);
}

// The flags lie within the checked bytes, so they must be cleared before the number is worked out.
void Seal(StoreXCfg& store) {
    ForgetWhatWasTaken(store);
    uint32_t check = CheckNumberOf(store);
    std::memcpy(store.store_ptr + CheckAt, &check, sizeof check);
}

// The size test comes first: a shorter store has no whole check number to read, and the size
// handed to CheckNumber would wrap below zero.
bool IsValid(const StoreXCfg& store) {
    if (store.store_size < HeaderSize) return false;
    uint32_t check;
    std::memcpy(&check, store.store_ptr + CheckAt, sizeof check);
    return std::memcmp(store.store_ptr, Magic, sizeof Magic) == 0 && check == CheckNumberOf(store) &&
           VisitSections(store, [](int, const SectionHead&) { return false; });
}

using File = std::unique_ptr<std::FILE, int (*)(std::FILE*)>;

bool ReadFile(StoreXCfg& store, const char* name) {
    File file(std::fopen(name, "rb"), std::fclose);
    if (!file) return false;
    store.store_size = int32_t(std::fread(store.store_ptr, 1, StoreCapacity, file.get()));
    // A file of exactly StoreCapacity bytes passes, while a longer one still has a byte to give
    // and is refused.
    return std::fgetc(file.get()) == EOF && !std::ferror(file.get());
}

// Writes beside the file and moves the result into place.
bool WriteFile(const StoreXCfg& store, const char* name) {
    std::string beside = std::string(name) + ".new";
    File file(std::fopen(beside.c_str(), "wb"), std::fclose);
    if (!file) return false;
    bool written = std::fwrite(store.store_ptr, 1, size_t(store.store_size), file.get()) == size_t(store.store_size);
    // Closing writes out what is still buffered and may fail, so it comes before the rename and
    // counts in the result. It runs even after a short write, and release() keeps the pointer from
    // closing the file again.
    written = std::fclose(file.release()) == 0 && written && std::rename(beside.c_str(), name) == 0;
    if (!written) std::remove(beside.c_str());
    return written;
}

// Appends a head and size bytes of data. If they don't fit, the store's bytes stay as they were
// and the store is marked spoiled.
void Add(StoreXCfg* store, int32_t type, int length, const void* data, int size, Form form = Plain) {
    if (!store || store->store_size < HeaderSize || store->do_not_touch[IsSpoiled]) return;
    int at = store->store_size, needed = int(sizeof(SectionHead)) + size;
    if (needed > StoreCapacity - at) {
        store->do_not_touch[IsSpoiled] = 1;
        return;
    }
    // The head has a few bytes that belong to no field; files shouldn't differ by them.
    SectionHead head;
    std::memset(static_cast<void*>(&head), 0, sizeof head);
    head.Type = type, head.Length = length, head.Size = size, head.Content = form;
    SetHead(*store, at, head);
    std::memcpy(store->store_ptr + at + sizeof head, data, size_t(size));
    store->store_size = at + needed;
}

// The head keeps the unpacked length, which unpacking needs and the packed data doesn't hold.
void AddPacked(StoreXCfg* store, int32_t type, const void* data, int length, Form form) {
    std::vector<uint8_t> packed(PackedCapacity(uint32_t(length))), work(CellBytes);
    auto pack = form == PackedCells ? PackBlockData : PackBytes;
    uint32_t size = pack(static_cast<const uint8_t*>(data), 0, packed.data(), 0, uint32_t(length), work.data());
    Add(store, type, length, packed.data(), int(size), form);
}

// Writes up to head.Length bytes, so the caller must have compared that with the room at the
// destination.
bool Unpack(const StoreXCfg& store, int at, const SectionHead& head, uint8_t* to) {
    const uint8_t* data = store.store_ptr + at + sizeof head;
    if (head.Content == Plain) {
        if (head.Size != head.Length) return false;
        std::memcpy(to, data, size_t(head.Size));
        return true;
    }
    std::vector<uint8_t> work(CellBytes);
    auto unpack = head.Content == PackedCells ? UnpackBlockData : UnpackBytes;
    return unpack(data, 0, uint32_t(head.Size), to, 0, uint32_t(head.Length), work.data()) >= 0;
}

}  // namespace

// With a name the file is read into the buffer; without one, a store_size of 0 starts an empty
// store and another size means that the buffer already holds one. On failure store_size becomes 0,
// which makes later calls refuse the store.
int32_t OpenStore(StoreXCfg* x_cfg, const char* f_name) {
    if (!x_cfg || !x_cfg->store_ptr) return -EINVAL;
    std::fill(std::begin(x_cfg->do_not_touch), std::end(x_cfg->do_not_touch), 0);
    if (!f_name && x_cfg->store_size == 0) {
        std::memcpy(x_cfg->store_ptr, Magic, sizeof Magic);
        x_cfg->store_size = HeaderSize;
        Seal(*x_cfg);
        return 0;
    }
    bool isThere = f_name ? ReadFile(*x_cfg, f_name) : x_cfg->store_size <= StoreCapacity;
    // DecodeData sets flags inside the checked bytes, so a store used before in memory would fail
    // the check. Files were sealed with the flags cleared.
    if (isThere && !f_name) ForgetWhatWasTaken(*x_cfg);
    if (!isThere || !IsValid(*x_cfg)) {
        x_cfg->store_size = 0;
        return -EINVAL;
    }
    return 0;
}

// Without a name the store is only sealed in memory. A failed write gives -EIO, a spoiled store
// -EINVAL before anything is written.
int32_t CloseStore(StoreXCfg* x_cfg, const char* f_name) {
    if (!x_cfg || x_cfg->store_size < HeaderSize || x_cfg->do_not_touch[IsSpoiled]) return -EINVAL;
    Seal(*x_cfg);
    return !f_name || WriteFile(*x_cfg, f_name) ? 0 : -EIO;
}

void CodeBlockData(StoreXCfg* x_cfg, const BlockData* b_data, int64_t bd_type) {
    std::vector<uint8_t> old(OldCellBytes);
    // Cell 2, for example, lands in bytes 12 to 17; what a BlockData holds beyond its sixth byte
    // is dropped.
    for (int i = 0; i < ChunkCells; i++) std::memcpy(&old[size_t(i) * OldCellSize], b_data + i, OldCellSize);
    AddPacked(x_cfg, int32_t(bd_type), old.data(), OldCellBytes, PackedCells);
}

void CodeBlockData2(StoreXCfg* x_cfg, const BlockData* b_data, int64_t bd_type) {
    AddPacked(x_cfg, int32_t(bd_type), b_data, CellBytes, PackedCells);
}

// Spreads cells of the old size to full ones in place, with zeros in the added bytes. It goes from
// the last cell down, since a cell's new place may cover old places of later cells, which have
// moved by then, but not those of earlier ones. The copy in between is needed because a cell's own
// two places can overlap.
void FormatBlockData2(BlockData* b_data) {
    auto* bytes = reinterpret_cast<uint8_t*>(b_data);
    for (int i = ChunkCells - 1; i >= 0; i--) {
        uint8_t cell[sizeof(BlockData)] = {};
        std::memcpy(cell, bytes + i * OldCellSize, OldCellSize);
        std::memcpy(bytes + i * int(sizeof cell), cell, sizeof cell);
    }
}

void ExportTemplate(const uint8_t* name, Vector2i chunkPos, const BlockData* blocks) {
    std::vector<uint8_t> bytes(StoreCapacity);
    StoreXCfg store;
    store.store_ptr = bytes.data();
    OpenStore(&store, nullptr);
    CodeBlockData2(&store, blocks, CellSection);
    // Chunk 3, -2 with the name "a" gives "a.3.-2.lcf".
    const std::string place = std::to_string(chunkPos.x) + "." + std::to_string(chunkPos.z);
    CloseStore(&store, (reinterpret_cast<const char*>(name) + ("." + place + ".lcf")).c_str());
}

// A run of values is a section that grows by a byte with each value.
void ResetShortCoder(StoreXCfg* x_cfg, int32_t first_val, int32_t, int32_t val_type) {
    // Noted before Add moves store_size. Zero can stand for no run, because the header keeps
    // sections from starting there.
    x_cfg->do_not_touch[RunStart] = x_cfg->store_size;
    // Values keep their low byte only: 300 is stored as 44.
    auto value = uint8_t(first_val);
    Add(x_cfg, val_type, 1, &value, 1);
}

void CodeShort(StoreXCfg* x_cfg, int32_t val) {
    if (!x_cfg->do_not_touch[RunStart] || x_cfg->do_not_touch[IsSpoiled]) return;
    if (x_cfg->store_size == StoreCapacity)
        x_cfg->do_not_touch[IsSpoiled] = 1;
    else
        x_cfg->store_ptr[x_cfg->store_size++] = uint8_t(val);
}

void CompleteShortCoder(StoreXCfg* x_cfg) {
    // The run ends even in a spoiled store, so a later CodeShort does nothing.
    int at = std::exchange(x_cfg->do_not_touch[RunStart], 0);
    if (!at || x_cfg->do_not_touch[IsSpoiled]) return;
    SectionHead head = HeadAt(*x_cfg, at);
    // The head was written for one value; now it gets the real count, the same in both fields
    // because Unpack demands that of plain data.
    head.Length = head.Size = x_cfg->store_size - at - int(sizeof head);
    SetHead(*x_cfg, at, head);
}

void Code16x16Int(StoreXCfg* x_cfg, const int32_t* arr_ptr, int32_t arr_type) {
    constexpr int Size = 256 * sizeof(int32_t);
    Add(x_cfg, arr_type, Size, arr_ptr, Size);
}

void CodeBlob(StoreXCfg* x_cfg, const void* blob_ptr, int32_t blob_size, int32_t blob_type) {
    // Readers take an empty section for the end of its type.
    if (blob_ptr && blob_size > 0) Add(x_cfg, blob_type, blob_size, blob_ptr, blob_size);
}

void CodeLight(StoreXCfg* x_cfg, int32_t, int32_t val_type, const LightData* light_data) {
    AddPacked(x_cfg, val_type, light_data, ChunkCells, PackedBytes);
}

// Gives the first section of the type that wasn't given out yet, so repeated calls walk through
// sections of one type in the order they were added, then answer -ENOENT. The result is the
// unpacked length.
int32_t DecodeData(StoreXCfg* x_cfg, void* dst_ptr, int32_t dst_size, int32_t d_type) {
    if (!x_cfg || x_cfg->store_size < HeaderSize || !dst_ptr) return -EINVAL;
    int32_t result = -ENOENT;
    VisitSections(*x_cfg, [&](int at, SectionHead head) {
        if (head.IsTaken || head.Type != (d_type & ~LightBit)) return false;
        if (head.Length < 0 || head.Length > dst_size) {
            // The section isn't marked as taken, so the caller can ask again with a larger buffer.
            // One that fails to unpack is marked, and the next call goes on to the one after it.
            result = -ENOSPC;
        } else {
            result = Unpack(*x_cfg, at, head, static_cast<uint8_t*>(dst_ptr)) ? head.Length : -EINVAL;
            head.IsTaken = 1;
            SetHead(*x_cfg, at, head);
        }
        return true;
    });
    return result;
}

// The two ranges may overlap; a count of zero or less does nothing.
void CopyBuf(void* dst_ptr, const void* src_ptr, int32_t src_count) {
    if (src_count > 0) std::memmove(dst_ptr, src_ptr, size_t(src_count));
}

}  // namespace Vantor::NativePlugin
