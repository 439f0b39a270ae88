/*
 * Keeps the drawing resources of a form in four tables and writes them one after the other. Each
 * add() wraps its value in a Resource, whose class number and fields come from the specialisations
 * for that type, and answers the key it was stored under. Keys count from 0 in each table, so pen
 * 1 and brush 1 have nothing in common.
 */
#include "samples/writer/Gdi.h"

namespace sample {

namespace {

// There is no general classId() or write(): a new type of value does not build until it has both
// specialisations.
template <class Value> class Resource : public Object
{
public:
    explicit Resource(const Value &value) : m_value(value) {}
    int classId() const override;
    void write(Archive &archive) const override;

private:
    Value m_value;
};

template <> int Resource<Pen>::classId() const
{
    return 116;
}

template <> void Resource<Pen>::write(Archive &archive) const
{
    archive.int32(m_value.color).int32(m_value.dashStyle).float32(m_value.width);
}

template <> int Resource<Brush>::classId() const
{
    return 114;
}

template <> void Resource<Brush>::write(Archive &archive) const
{
    archive.int32(m_value.color).int32(m_value.hatchStyle);
}

template <> int Resource<TextFont>::classId() const
{
    return 115;
}

template <> void Resource<TextFont>::write(Archive &archive) const
{
    archive.int32(m_value.color).font(m_value.font);
}

template <> int Resource<Picture>::classId() const
{
    return 117;
}

template <> void Resource<Picture>::write(Archive &archive) const
{
    archive.image(m_value.data).text(m_value.path).boolean(m_value.fromWeb);
}

template <class Value> int append(ObjectMap &table, const Value &value)
{
    // The size is the next free key, as nothing is removed. Equal values are not looked up, so
    // adding one twice gives two keys.
    const int key = int(table.elements.size());
    table.elements[key] = std::make_shared<Resource<Value>>(value);
    return key;
}

} // namespace

int Gdi::add(const Pen &pen)
{
    return append(m_pens, pen);
}

int Gdi::add(const Brush &brush)
{
    return append(m_brushes, brush);
}

int Gdi::add(const TextFont &font)
{
    return append(m_fonts, font);
}

int Gdi::add(const Picture &picture)
{
    return append(m_pictures, picture);
}

void Gdi::write(Archive &archive) const
{
    // Empty tables are written too.
    for (const ObjectMap *table : {&m_pens, &m_brushes, &m_fonts, &m_pictures})
        table->write(archive);
}

} // namespace sample
