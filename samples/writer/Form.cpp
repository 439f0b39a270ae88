/*
 * Collects the pages, widgets and shared parts of a form and writes them in one fixed order as the
 * bytes of a form file. Widgets get their numbers as they are added; content() passes the map of
 * names to numbers to the script, whose tables then serve both the data statements and the script
 * part. The entries in `versions` decide which optional parts are written. file() compresses the
 * result unless the form is a page of a book.
 */
#include "samples/writer/Form.h"

#include <zlib.h>

namespace sample {

void Page::write(Archive &archive) const
{
    look.write(archive);
    archive.objects(widgets).int32(0).int32(tabNumber).int32(0);
}

Form::Form(const QString &title)
{
    frame.title = title;
    frame.name = title;
    // These must be the first entries in their tables, as the first one added gets key 0.
    gdi.add(Pen());
    gdi.add(Brush());
    gdi.add(TextFont());
    m_pages.push_back(std::make_unique<Page>());
}

Page &Form::addPage()
{
    m_pages.push_back(std::make_unique<Page>());
    // The form's own page is in the list too, so the first added page, its second entry, gets
    // number 2 - 2 = 0.
    m_pages.back()->tabNumber = int(m_pages.size()) - 2;
    return *m_pages.back();
}

void Form::add(const std::shared_ptr<Widget> &widget, int page)
{
    // The count runs over all pages and starts at 1. DataBinding::relate() numbers its fields from
    // 1000 plus the order of the key, so the two stay apart only up to 1000 widgets.
    ++m_widgetCount;
    widget->order = m_widgetCount;
    widget->scriptIndex = m_widgetCount;
    m_pages[page]->widgets.push_back(widget);
}

void Form::fillScreen()
{
    constexpr QSize longPhone(480, 980);
    frame.size = page().look.size = longPhone;
}

QMap<QString, int> Form::widgetIndexes() const
{
    QMap<QString, int> indexes;
    // If two widgets share a name, the one met last keeps the entry.
    for (const auto &page : m_pages)
        for (const auto &widget : page->widgets)
            indexes[widget->record()->name] = widget->scriptIndex;
    return indexes;
}

QByteArray Form::content() const
{
    Archive archive(versions);
    if (archive.version("__TDoc") >= 100)
        archive.int32(0);
    if (archive.version("__TDoc") > 100)
        archive.text("");
    // Made before the body, because the data statements in it need the variable numbers, while the
    // script itself is written after it.
    const ScriptTables scriptTables = script.tables(widgetIndexes());
    writeBody(archive, scriptTables);

    const int version = archive.version("__LJDoc");
    script.write(archive, scriptTables);
    if (version >= 1)
        identity.write(archive);
    if (version >= 102)
        archive.text("");
    if (version >= 107)
        archive.texts(styleSheets);
    if (version >= 108) {
        archive.int32(int(serviceCalls.size()));
        for (const ServiceCall &call : serviceCalls)
            call.write(archive);
    }
    return archive.file();
}

void Form::writeBody(Archive &archive, const ScriptTables &scriptTables) const
{
    const int version = archive.version("__LJDoc");
    archive.int32(version);
    gdi.write(archive);
    data.write(archive, scriptTables.variables);
    registry.write(archive);
    if (version >= 101)
        archive.texts(dataSources);
    if (!isBookPage)
        frame.write(archive);
    m_pages.front()->write(archive);
    // The first page is written without a count; this one covers the tab pages alone and is 0 for
    // a form without them.
    archive.int32(int(m_pages.size()) - 1);
    for (size_t i = 1; i < m_pages.size(); ++i)
        m_pages[i]->write(archive);
    if (version >= 103)
        archive.object(processing.table(archive));
    if (version >= 106)
        archive.int32(0); // server use, not kept by the reader
    if (version >= 110) {
        archive.int32(int(animations.size()));
        for (const auto &writeAnimation : animations)
            writeAnimation(archive);
    }
    if (version >= 111 && !isBookPage) {
        archive.int32(int(sounds.size()));
        for (const Sound &sound : sounds)
            archive.int32(sound.number).text(sound.name).data(sound.data);
    }
}

QByteArray Form::file() const
{
    return isBookPage ? content() : gzip(content());
}

QByteArray gzip(const QByteArray &data)
{
    z_stream stream = {};
    // Adding 16 to the window bits makes zlib write a gzip header and trailer in place of its own.
    constexpr int withGzipHeader = 16 + MAX_WBITS;
    if (deflateInit2(&stream, Z_BEST_COMPRESSION, Z_DEFLATED, withGzipHeader, 8, Z_DEFAULT_STRATEGY) != Z_OK)
        qFatal("The compressor cannot start");
    // The bound is the worst case for this input, so a single call with Z_FINISH can take
    // everything and end the stream. The buffer is cut to the real length below.
    QByteArray packed(qsizetype(deflateBound(&stream, uLong(data.size()))), Qt::Uninitialized);
    stream.next_in = reinterpret_cast<Bytef *>(const_cast<char *>(data.data()));
    stream.avail_in = uInt(data.size());
    stream.next_out = reinterpret_cast<Bytef *>(packed.data());
    stream.avail_out = uInt(packed.size());
    const int result = deflate(&stream, Z_FINISH);
    // This frees the inner state but leaves total_out readable for the resize.
    deflateEnd(&stream);
    Q_ASSERT(result == Z_STREAM_END);
    packed.resize(qsizetype(stream.total_out));
    return packed;
}

} // namespace sample
