#include "widgets/scroll/rows/CellImages.h"

#include "engine/widget/CAtom.h"
#include "foundation/io/HttpLib.h"

class CellImages::Download : public VxHttpRequestDelegate
{
public:
    Download(CellImages &images, const Cell &cell, Done done) : m_images(images), m_cell(cell), m_done(std::move(done))
    {
        http.setDelegate(this);
    }

    using VxHttpRequestDelegate::didReceiveResponse;
    void didReceiveResponse(const QVariant &result, int) override
    {
        const Done done = m_done;
        m_images.cancel(m_cell); // deletes this
        done(result.toByteArray());
    }
    void didFailWithError(const QString &, int) override { m_images.cancel(m_cell); }

    HttpLib http;

private:
    CellImages &m_images;
    Cell m_cell;
    Done m_done;
};

CellImages::CellImages(CAtom &scroll) : m_scroll(scroll) {}

CellImages::~CellImages()
{
    cancelAll();
}

void CellImages::fetch(const Cell &cell, const QString &url, Done done)
{
    begin(cell, std::move(done)).http.getAsynchronous(url, "", HttpLib::Bytes, 0);
}

void CellImages::post(const Cell &cell, const QString &url, const QString &request, Done done)
{
    begin(cell, std::move(done)).http.postAsynchronous(url, request, HttpLib::Bytes, 0);
}

void CellImages::cancel(Cell cell)
{
    if (m_downloads.erase(cell) > 0)
        m_scroll.hideWaitView();
}

void CellImages::cancelAll()
{
    while (!m_downloads.empty())
        cancel(m_downloads.begin()->first);
}

CellImages::Download &CellImages::begin(const Cell &cell, Done done)
{
    cancel(cell);
    m_scroll.showWaitView();
    return *(m_downloads[cell] = std::make_unique<Download>(*this, cell, std::move(done)));
}
