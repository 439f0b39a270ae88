#pragma once

#include "platform/screen/Controller.h"

class BookPage;

namespace plat {
class Pan;
}

// Shows one page, and slides its neighbour in from the side. A page hears didShow() once it has arrived.
class PageViewController : public plat::Controller
{
public:
    using Page = std::shared_ptr<BookPage>;
    enum Direction { Reverse = -1, Forward = 1 };

    // Asked when a drag begins. nullptr: there is no page on that side.
    struct DataSource
    {
        virtual ~DataSource() = default;
        virtual Page viewControllerBefore() = 0;
        virtual Page viewControllerAfter() = 0;
    };
    // Hears of the turns that a finger makes.
    struct Delegate
    {
        virtual ~Delegate() = default;
        virtual void willTransition() = 0;
        virtual void didFinishAnimating(bool completed) = 0;
    };

    ~PageViewController() override;

    DataSource *dataSource = nullptr; // without one fingers turn no pages
    Delegate *delegate = nullptr;

    void setFirstPage(Page page);
    void turnTo(Page page, Direction direction, std::function<void(bool completed)> done);
    void cancelTurn(); // the one under way ends at once, not completed
    BookPage *shownPage() const { return m_pShown.get(); }

    void loadView() override;
    void didShow() override;
    void didHide() override;

private:
    void follow(const plat::Pan &drag);
    void beginDrag(Direction direction);
    void beginTurn(Page page, Direction direction, std::function<void(bool)> done);
    void place(double share);
    void settle(bool completes);
    void endTurn(bool completed);

    Page m_pShown;
    Page m_pIncoming; // during a turn
    Direction m_direction = Forward;
    std::function<void(bool)> m_done;
    bool m_bDragged = false; // a finger holds the incoming page
    plat::Calls m_calls;
};
