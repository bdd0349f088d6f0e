namespace Halvost.Rules;

// What customers and workers do in a step. They know of each other only what stands in the order.
public sealed partial class MarketSim
{
    void Update(MarketConsumer consumer)
    {
        var (task, step) = (consumer.Task, MarketEconomy.ConsumerSpeed * Tick);
        switch (consumer.State)
        {
            case MarketConsumerState.Comming:
                var place = places.Consumer[task.DeskId];
                if (consumer.Approach(place, step) >= step) break;
                consumer.Pos = place;
                consumer.State = MarketConsumerState.WaitingTake;
                break;
            case MarketConsumerState.WaitingTake:
                if (task.State == TaskState.Doing) consumer.State = MarketConsumerState.WaitingOffer;
                break;
            case MarketConsumerState.WaitingOffer:
                if (task.State == TaskState.Over) consumer.State = MarketConsumerState.Going;
                break;
            case MarketConsumerState.Going:
                if (consumer.Approach(places.ConsumerSpawn[task.DeskId], step) < step) Data.ConsumerData.Remove(consumer);
                break;
        }
    }

    void Update(MarketWorker worker)
    {
        if (worker.State == MarketWorkerState.Box) return;
        if (worker.State == MarketWorkerState.Idle)
        {
            // The first who came.
            if (Data.ConsumerData.Find(consumer => consumer is { State: MarketConsumerState.WaitingTake, Task.State: TaskState.Waiting }) is not { } next) return;
            next.Task.State = TaskState.Taking;
            worker.ConsumerId = next.Id;
            worker.State = MarketWorkerState.Taking;
            return;
        }
        if (Find(worker.ConsumerId)?.Task is not { } task) worker.State = MarketWorkerState.Idle;
        else if (worker.State == MarketWorkerState.Taking) Take(worker, task);
        else if (worker.State == MarketWorkerState.Doing) Do(worker, task);
        else Offer(worker, task);
    }

    void Take(MarketWorker worker, MarketTask task)
    {
        if (!Reaches(worker, places.Worker[task.DeskId]) || !Works(task, MarketEconomy.TakeTime)) return;
        task.State = TaskState.Doing;
        worker.State = MarketWorkerState.Doing;
    }

    void Do(MarketWorker worker, MarketTask task)
    {
        if (task.WorkbenchIndex < 0)
        {
            // He waits where he stands until there is room.
            if (FreeSite(task.Type) is not (var site and >= 0)) return;
            Enter(task.Type, site, worker.Id);
            task.WorkbenchIndex = site;
            return;
        }
        if (!Reaches(worker, places.Sites[task.Type][task.WorkbenchIndex]) || !Works(task, Data.WorkTime(task.Type))) return;
        Leave(task.Type, task.WorkbenchIndex);
        task.WorkbenchIndex = -1;
        worker.State = MarketWorkerState.Offering;
    }

    void Offer(MarketWorker worker, MarketTask task)
    {
        var place = places.Worker[task.DeskId];
        if (!Reaches(worker, place)) return;
        worker.Pos = place;
        Complete(task);
        worker.ConsumerId = 0;
        worker.State = MarketWorkerState.Idle;
    }

    bool Reaches(MarketWorker worker, Vector2 place)
    {
        var step = Data.WorkerSpeed() * Tick;
        if (worker.Approach(place, step) > step) return false;
        worker.Pos = place;
        return true;
    }

    /// <summary>Counts from the step after he has come. True once the time is over.</summary>
    static bool Works(MarketTask task, float seconds)
    {
        if (task.Timer < 0)
        {
            task.Timer = 0;
            return false;
        }
        task.Timer += Tick;
        if (task.Timer <= seconds) return false;
        task.Timer = -1;
        return true;
    }

    /// <summary>Whether he runs; otherwise he stands.</summary>
    public bool IsWalking(MarketWorker worker) => worker.State switch
    {
        MarketWorkerState.Taking => Find(worker.ConsumerId) is { Task.Timer: < 0 },
        MarketWorkerState.Doing => Find(worker.ConsumerId) is { Task: { Timer: < 0, WorkbenchIndex: >= 0 } },
        MarketWorkerState.Offering => true,
        _ => false,
    };

    /// <summary>What he has done of what he does now, from 0 to 1; nothing while he does not stand at it.</summary>
    public float? Progress(MarketWorker worker) =>
        worker.State is MarketWorkerState.Taking or MarketWorkerState.Doing && Find(worker.ConsumerId)?.Task is { Timer: >= 0 } task
            ? Math.Clamp(task.Timer / Math.Max(Tick, worker.State == MarketWorkerState.Taking ? MarketEconomy.TakeTime : Data.WorkTime(task.Type)), 0, 1)
            : null;

    public MarketTask? TaskOf(MarketWorker worker) => worker.ConsumerId == 0 ? null : Find(worker.ConsumerId)?.Task;

    /// <summary>Whether somebody works there now.</summary>
    public bool IsWorking(int type, int site)
    {
        foreach (var consumer in Data.ConsumerData)
            if (consumer.Task is { State: TaskState.Doing, Timer: >= 0 } task && task.Type == type && task.WorkbenchIndex == site) return true;
        return false;
    }
}
