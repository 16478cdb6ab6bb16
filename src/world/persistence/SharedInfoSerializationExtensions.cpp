/*
 * Writes a blueprint's catalogue entry as a block and reads it back field by field. No field
 * carries a tag, so both functions must keep the same order and widths, or everything behind a
 * changed field is misread.
 */
#include "world/persistence/SharedInfoSerializationExtensions.h"

namespace Vantor::Cubora::SharedInfoSerializationExtensions {

std::string PlainCategory(std::string category) {
    // Takes off one prefix: "1:Castles" becomes "Castles", and "1:1:Castles" becomes "1:Castles".
    return category.starts_with("1:") ? category.substr(2) : category;
}

void ToByteArray(ByteWriter& writer, const ClientSharedBlueprintInfo* info) {
    ByteWriter block;
    if (info) {
        block.Text(info->UniqeId).Text(info->Name).Text(info->Url).Int64(info->Size).Text(info->ServerIconDigest);
        block.Int32(info->Index).Int32(info->Likes).Int32(info->Downloads).Int32(info->ServerVersion);
        block.Text(PlainCategory(info->Category)).Text(info->CategorySortingIndex);
        block.Int32(info->BlocksCount).Int32(info->Free).Int32(info->Price);
        block.Bool(info->IsPurchased).Bool(info->IsDownloaded).Bool(info->IsReviewed).Int32(info->SharingType);
    }
    // The fields go into a buffer of their own because the length stands in front. For null the
    // buffer stays empty and the length is 0.
    writer.Block(block.Written());
}

ClientSharedBlueprintInfo FromByteArray(ByteReader& reader) {
    ClientSharedBlueprintInfo info;
    // The length only decides whether there is an entry. How far the reader goes is up to the
    // fields below.
    if (reader.Int32() <= 0) return info;
    // A negative length counts as 0 and gives an empty text.
    const auto readText = [&] { return reader.TextBytes(std::max(reader.Int32(), 0)); };
    for (std::string* text : {&info.UniqeId, &info.Name, &info.Url}) *text = readText();
    info.Size = reader.Int64();
    info.ServerIconDigest = readText();
    for (int32_t* number : {&info.Index, &info.Likes, &info.Downloads, &info.ServerVersion}) *number = reader.Int32();
    for (std::string* text : {&info.Category, &info.CategorySortingIndex}) *text = readText();
    for (int32_t* number : {&info.BlocksCount, &info.Free, &info.Price}) *number = reader.Int32();
    for (bool* flag : {&info.IsPurchased, &info.IsDownloaded, &info.IsReviewed}) *flag = reader.Bool();
    info.SharingType = reader.Int32<SharedWorldSortType>();
    // Cleaned here too, for entries that were stored with the prefix.
    info.Category = PlainCategory(info.Category);
    return info;
}

}  // namespace Vantor::Cubora::SharedInfoSerializationExtensions
