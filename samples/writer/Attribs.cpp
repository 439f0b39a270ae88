/*
 * Writes the designer's settings of widgets as flat records, in which a reader can only tell the
 * fields by their order. write() calls the virtual fields(), where each kind first lets its base
 * write and then appends its own part, and ends with the extra fields of "more". Version checks
 * leave out what older files don't have, so every field must keep both its place and its
 * condition.
 */
#include "samples/writer/Attribs.h"

namespace sample {

void Attrib::write(Archive &archive) const
{
    fields(archive);
    if (more)
        more(archive);
}

void Attrib::fields(Archive &archive) const
{
    archive.int32(word).int32(opacity).text(name).text(refName).text(formula).text(formName).int32(int(flags));
    if (archive.version("__CAttrib") >= 130)
        archive.text(className);
    if (archive.version("__CAttrib") >= 140)
        archive.text("");
    // The tokens close the base part, after the texts that depend on the version. They go through
    // the archive's object numbering, so writing them in another order would shift later back
    // references.
    archive.objects(tokens);
}

void LandAttrib::fields(Archive &archive) const
{
    Attrib::fields(archive);
    archive.int32(fontKey).int32(foreColor).int32(backColor).int32(effectStyle).int32(borderStyle).boolean(rightToLeft);
    if (archive.version("__CAttrib") >= 142)
        archive.int32(borderColor);
}

void LabelAttrib::fields(Archive &archive) const
{
    LandAttrib::fields(archive);
    archive.text(title).int32(contentAlign).boolean(checkWeb).int32(imageKey).int32(rotateType).int32(flipType);
    archive.text(imagePath).int32(imageAlign).int32(imageCompress);
    if (archive.version("__CAttrib") >= 101)
        archive.int32(displayType);
    if (archive.version("__CAttrib") >= 142)
        archive.int32(borderRadius);
}

void InputScndAttrib::fields(Archive &archive) const
{
    LabelAttrib::fields(archive);
    archive.text(dataSource).text(table).text(field).int32(dbIndex).int32(length).int32(type).int32(int(dataFlags));
    // The joins are the last part of this record, so an older file simply ends here, without even
    // a count.
    if (archive.version("__CAttrib") < 126)
        return;
    archive.int32(int(joins.size()));
    for (const Join &join : joins)
        archive.int32(join.dbIndex).text(join.database).text(join.table).text(join.field);
}

int ActionAttrib::actionType() const
{
    static constexpr int types[] = {1,  2,  4,  15, 5,  6,  7,  8,  9,  10, 11, 16, 17, 18, 19, 20,
                                    3,  23, 24, 25, 28, 30, 31, 32, 33, 34, 35, 36, 37, 38, 39, 40,
                                    41, 42, 43, 44, 45, 52, 53, 54, 55, 56, 57, 22, 58, 59, 60};
    // The stored code is an index into the table: OpenForm, 11, gives type 16, and New, 16, gives
    // type 3. Codes outside 0 to 46 give -1, which matches none of the type checks in fields().
    return action >= 0 && action < int(std::size(types)) ? types[action] : -1;
}

void ActionAttrib::fields(Archive &archive) const
{
    // Writes exactly "count" texts, filling up with empty ones when typeTexts is shorter, so the
    // record keeps its size.
    const auto typeRecord = [&](int count) {
        Q_ASSERT(typeTexts.size() <= count);
        for (int i = 0; i < count; ++i)
            archive.text(typeTexts.value(i));
    };
    const int type = actionType(), version = archive.version("__CAttrib"),
              bookVersion = archive.version("__CEBookAttrib");

    LabelAttrib::fields(archive);
    archive.int32(action).int32(jobLevel).int32(docLevel);
    // The title goes out a second time here, after the one in the label part.
    archive.text(groupLevel).text(jobContent).text(message).text(flagSet).text(programExe).text(title);
    archive.int32(int(options));
    if (archive.version("__CAtom") >= 101)
        archive.text(messageUrl).text(imageUrl).text("").text("");
    if (version >= 106)
        archive.text(bookPageNumber).text(mapPackageName).text(userPwd).text(userDep).text(loginSuccess);
    if (version >= 121)
        archive.int32(rolloverKey);
    // This looks at the stored code, not at the type; code 8 has type 9.
    if (version >= 128 && action == 8)
        archive.text(chartTitle).objects(chartItems).boolean(aligned).text(alignmentName).int32(alignmentMethod);
    if (bookVersion >= 106 && type == 54) {
        typeRecord(4);
        archive.boolean(startCourse).boolean(endCourse).boolean(autoClose);
    }
    if (bookVersion >= 108)
        archive.text(condition).objects(conditionTokens);
    if (type == 55) {
        archive.int32(linkType);
        typeRecord(7);
    } else if (type == 56) {
        typeRecord(6);
    } else if (type == 59) {
        typeRecord(3);
    } else if (type == 60) {
        typeRecord(5);
    }
    if (options & IconButton)
        archive.int32(iconKey).int32(iconAlign).int32(iconMargin);
    // The record of type 31, which code 22 gives, stands behind the icon fields, not with those of
    // types 55 to 60 above.
    if (archive.version("__CActionAttrib") >= 100 && type == 31) {
        typeRecord(1);
        archive.boolean(preview);
    }
}

void DecorAttrib::fields(Archive &archive) const
{
    Attrib::fields(archive);
    archive.int32(penKey).int32(shadowWidth).boolean(penFill);
}

void LookAttrib::fields(Archive &archive) const
{
    DecorAttrib::fields(archive);
    archive.int32(brushKey).boolean(brushFill);
}

} // namespace sample
