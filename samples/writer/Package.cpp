/*
 * Turns a Package into the bytes of an app package. file() writes the licence and project settings
 * as lines of text and zips them together with a second archive, made by zip() from the model
 * files. Defaults enter each settings map first and the caller's entries are inserted over them,
 * so an equal key replaces the default. zip() builds its archive in memory with libzip, and a step
 * that check() finds failed ends the program.
 */
#include "samples/writer/Package.h"

#include <QStringEncoder>

#include <zip.h>

namespace sample {

namespace {

QByteArray properties(const QMap<QString, QString> &entries)
{
    QString text;
    for (auto entry = entries.begin(); entry != entries.end(); ++entry)
        text += entry.key() + '=' + entry.value() + '\n';
    return text.toUtf8();
}

// A source without a database gives an empty text, which still holds its place in a joined list.
// The kind is written one higher: a local file "db" with the other defaults becomes
// "1$Main$db$$8$main".
QString entryOf(const DataSource &source)
{
    if (source.database.isEmpty())
        return {};
    return QStringList{
        source.department, source.departmentName, source.database, source.moduleKey, QString::number(source.kind + 1),
        source.owner}
        .join('$');
}

void check(bool isDone, const char *step)
{
    if (!isDone)
        qFatal("The zip archive cannot be made: %s", step);
}

} // namespace

QByteArray Package::file() const
{
    QMap<QString, QString> licenseEntries = {
        {"number", id}, {"name", name}, {"package", "sample." + id}, {"version", version}, {"createdate", "20240101"}};
    licenseEntries.insert(license);

    QStringList departments;
    for (const DataSource &source : dataSources)
        departments.append(entryOf(source));
    QMap<QString, QString> settings = {{"startform", startForm}};
    if (!common.database.isEmpty() || !departments.isEmpty())
        settings["commondb"] = entryOf(common);
    if (!departments.isEmpty())
        settings["depdb"] = departments.join(',');
    settings.insert(project);
    QMap<QString, QString> projectEntries;
    for (auto setting = settings.begin(); setting != settings.end(); ++setting)
        projectEntries["com.tarnwick.vkandroid.project." + setting.key()] = setting.value();

    return zip({{"res/raw/license_properties", properties(licenseEntries)},
                {"res/raw/project_properties", properties(projectEntries)},
                {"assets/model_archive.zip", zip(files)}});
}

QByteArray zip(const QMap<QString, QByteArray> &files)
{
    zip_error_t error;
    zip_source_t *target = zip_source_buffer_create(nullptr, 0, 0, &error);
    check(target, "memory");
    // zip_close() gives up the archive's reference to the target. This extra one keeps the buffer
    // readable until zip_source_free() below.
    zip_source_keep(target);
    zip_t *archive = zip_open_from_source(target, ZIP_TRUNCATE, &error);
    check(archive, "open");
    QStringEncoder korean("EUC-KR");
    for (auto file = files.begin(); file != files.end(); ++file) {
        const QByteArray name = korean.encode(file.key());
        // libzip neither copies nor frees these bytes and reads them in zip_close(), so the map
        // must stay unchanged until then.
        zip_source_t *source = zip_source_buffer(archive, file->constData(), zip_uint64_t(file->size()), 0);
        const zip_int64_t index = zip_file_add(archive, name.constData(), source, 0);
        check(index >= 0, "add a file");
        // The same date in every time zone, so that the same files always make the same package.
        constexpr zip_uint16_t midnight = 0, firstOfJanuary2024 = (2024 - 1980) << 9 | 1 << 5 | 1;
        // A DOS date holds the years since 1980 from bit 9, the month from bit 5 and the day
        // below: 44 << 9 | 1 << 5 | 1 is 22561.
        check(zip_file_set_dostime(archive, zip_uint64_t(index), midnight, firstOfJanuary2024, 0) == 0, "set a date");
    }
    check(zip_close(archive) == 0, "write");

    zip_stat_t facts;
    check(zip_source_stat(target, &facts) == 0 && zip_source_open(target) == 0, "read");
    QByteArray bytes(qsizetype(facts.size), Qt::Uninitialized);
    check(zip_source_read(target, bytes.data(), facts.size) == zip_int64_t(facts.size), "read all");
    zip_source_close(target);
    zip_source_free(target);
    return bytes;
}

} // namespace sample
