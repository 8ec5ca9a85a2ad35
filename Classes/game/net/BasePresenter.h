#pragma once

#include "game/net/Connection.h"

#include <boost/enable_shared_from_this.hpp>
#include <boost/shared_ptr.hpp>

// The client of one server: the game's, the fight's or the chat's.
template<class Presenter> class BasePresenter : public boost::enable_shared_from_this<Presenter> {
public:
    virtual ~BasePresenter() = default;

    static boost::shared_ptr<Presenter> CreatePresenter() {
        boost::shared_ptr<Presenter> presenter(new Presenter);
        presenter->Initialize();
        return presenter;
    }
    virtual void Initialize() {}

    boost::shared_ptr<Connection> connection;

protected:
    // Hands the waiting answers to Presenter::ProcessCommand in their order. A flood is spread over several
    // ticks. An answer may replace or drop the connection.
    void HandleAnswers() {
        const auto self = this->shared_from_this();
        for (int left = MostAnswersATick; left > 0 && connection; --left) {
            const auto held = connection;
            const auto answer = held->GetResponse();
            if (!answer) return;
            self->ProcessCommand(answer);
        }
    }

private:
    static constexpr int MostAnswersATick = 1000;
};

// The presenter, made when there is none yet.
template<class Presenter> Presenter& made(boost::shared_ptr<Presenter>& presenter) {
    if (!presenter) presenter = Presenter::CreatePresenter();
    return *presenter;
}
